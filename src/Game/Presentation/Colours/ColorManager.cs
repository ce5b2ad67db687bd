using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>
/// Manages the shared colour slots, such as the colour of the shop's walls. Each slot has a default colour that the
/// season or a placed item can override. A change recolours the slot's paints at once and notifies listeners.
/// </summary>
public sealed class ColorManager : Asset
{
    /// <summary>The content address of the colour manager's asset.</summary>
    public const string PATH = "ColorManager";

    const float SameColourDistanceSquared = 9.9999994e-11f;

    static readonly Dictionary<SlotReference, Action?> slotCallbacks = [];

    public Dictionary<SlotReference, ColorPair> colorPairDictionary = [];
    public ColorOverYear[] _colorsOverYear = [];

    /// <summary>Raised with the name of a colour slot whenever that slot's colour is set or reset.</summary>
    public static event Action<string>? onColorChanged;

    /// <summary>Raised with a colour slot whenever its colour is set or reset, after the event by name.</summary>
    public static event Action<SlotReference>? onColorChangedSlot;

    /// <summary>The loaded colour manager, or null until its start-up step has run.</summary>
    public static ColorManager? instance { get; private set; }

    /// <summary>The start-up step that loads the colour slots and makes the seasonal ones follow the date.</summary>
    public static void InitAsync()
    {
        instance = CMSManager.Get<ColorManager>(PATH);
        foreach (var pair in instance.colorPairDictionary.Values) pair.Override(null);

        Date.Today.AddListener(static () => UpdateYearColors(Date.Today.TotalDays));
        UpdateYearColors(Date.Today.TotalDays);
    }

    /// <summary>Returns the current colour of a colour slot, or magenta for an unknown slot.</summary>
    public static Colour GetColor(SlotReference? id) => FindPair(id)?.color ?? Colour.Magenta;

    /// <summary>Overrides the colour of a colour slot, or restores the slot's default if the colour is null.</summary>
    public static void SetColor(SlotReference? id, Colour? colour)
    {
        if (id is null) return;

        if (FindPair(id) is { } pair) OverrideAndNotify(id, pair, colour);
        else Log.Message($"{id} is not a key in this color dictionary");
    }

    /// <summary>Restores a colour slot's default, but only if its override still equals the given colour.</summary>
    public static void RemoveColor(SlotReference? id, Colour colour)
    {
        if (FindPair(id) is { overrideColor: { } current } pair && IsSame(current, colour))
            OverrideAndNotify(id!, pair, null);
    }

    /// <summary>
    /// Subscribes a callback to one colour slot. The callback runs whenever the slot is set, even to the same colour.
    /// Subscribing the same callback again has no effect.
    /// </summary>
    public static void Subscribe(SlotReference id, Action callback) =>
        slotCallbacks[id] = slotCallbacks.GetValueOrDefault(id) - callback + callback;

    public static void UnSubscribe(SlotReference id, Action callback) =>
        slotCallbacks[id] = slotCallbacks.GetValueOrDefault(id) - callback;

    /// <summary>Sets every seasonal colour slot to its colour for a day, replacing any other override.</summary>
    public static void UpdateYearColors(int totalDays)
    {
        foreach (var seasonal in instance!._colorsOverYear)
            SetColor(seasonal.colorSlotReference, seasonal._gradient.Evaluate(Date.NormalizedYearPosition(totalDays)));
    }

    /// <summary>Returns whether two colours are equal within a rounding tolerance.</summary>
    public static bool IsSame(Colour a, Colour b) => (a - b).AsVector.LengthSquared() < SameColourDistanceSquared;

    /// <summary>Finds a colour slot by its name, ignoring case.</summary>
    public bool TryGetSlot(string slotName, [NotNullWhen(true)] out SlotReference? slot)
    {
        slot = colorPairDictionary.Keys
            .FirstOrDefault(key => key.name.Equals(slotName, StringComparison.OrdinalIgnoreCase));
        return slot is not null;
    }

    /// <summary>Gets the current colour of a colour slot. For an unknown slot, returns false and magenta.</summary>
    public bool TryGetColorLocal(SlotReference id, out Colour colour)
    {
        var pair = colorPairDictionary.GetValueOrDefault(id);
        colour = pair?.color ?? Colour.Magenta;
        return pair is not null;
    }

    static ColorPair? FindPair(SlotReference? id)
    {
        if (instance is null) Log.Warning("Make sure to init Color Listener Prior to Use");
        return id is null ? null : instance?.colorPairDictionary.GetValueOrDefault(id);
    }

    static void OverrideAndNotify(SlotReference id, ColorPair pair, Colour? colour)
    {
        pair.Override(colour);
        onColorChanged.InvokeSafely(id.name, nameof(ColorManager));
        onColorChangedSlot.InvokeSafely(id, nameof(ColorManager));
        slotCallbacks.GetValueOrDefault(id).InvokeSafely(id);
    }
}
