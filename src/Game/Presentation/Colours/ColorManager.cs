using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Manages the shared, named colours ("colour slots"), such as the colour of the shop's walls. Each has a default that
/// the season or a placed item can override. A change recolours the 3D models at once and notifies listeners.
/// </summary>
public sealed class ColorManager : Asset
{
    /// <summary>The name by which the asset that manages the game's shared colours is found in the content.</summary>
    public const string PATH = "ColorManager";

    const float SameColourDistanceSquared = 9.9999994e-11f;

    static readonly Dictionary<SlotReference, Action?> slotCallbacks = [];

    public Dictionary<SlotReference, ColorPair> colorPairDictionary = [];
    public ColorOverYear[] _colorsOverYear = [];

    /// <summary>
    /// Raised with the name of a shared colour, such as the wall colour, whenever that colour is set or reset.
    /// </summary>
    public static event Action<string>? onColorChanged;

    /// <summary>
    /// Raised with the asset that identifies a shared colour whenever that colour is set or reset, after the event that
    /// passes its name.
    /// </summary>
    public static event Action<SlotReference>? onColorChangedSlot;

    /// <summary>The loaded colour manager, or null with a warning until its start-up step has run.</summary>
    public static ColorManager? instance
    {
        get
        {
            if (field is null) Log.Warning("Make sure to init Color Listener Prior to Use");
            return field;
        }
        private set;
    }

    /// <summary>
    /// The start-up step that loads the game's shared, named colours and makes the seasonal ones follow the date.
    /// </summary>
    public static void InitAsync()
    {
        var manager = CMSManager.Get<ColorManager>(PATH);
        foreach (var pair in manager.colorPairDictionary.Values) pair.Override(null);
        instance = manager;

        Date.Today.AddListener(static () => UpdateYearColors(Date.Today.TotalDays));
        UpdateYearColors(Date.Today.TotalDays);
    }

    /// <summary>
    /// Returns the current value of a shared colour, such as the wall colour, or magenta if it is unknown.
    /// </summary>
    public static Colour GetColor(SlotReference? id) => instance?.GetColorLocal(id) ?? Colour.Magenta;

    /// <summary>Overrides a shared colour, such as the wall colour, or restores its default when given null.</summary>
    public static void SetColor(SlotReference? id, Colour? colour) => instance?.SetColorLocal(id, colour);

    /// <summary>
    /// Restores the default of a shared colour, such as the wall colour, but only if it is still overridden with the
    /// given colour.
    /// </summary>
    public static void RemoveColor(SlotReference? id, Colour colour)
    {
        if (instance?.FindPair(id) is { overrideColor: { } current } pair && IsSame(current, colour))
            OverrideAndNotify(id!, pair, null);
    }

    /// <summary>
    /// Subscribes a callback to one shared colour, such as the wall colour. The callback runs whenever that colour is
    /// set, even to the same value. Subscribing the same callback again has no effect.
    /// </summary>
    public static void Subscribe(SlotReference id, Action callback)
    {
        var callbacks = slotCallbacks.GetValueOrDefault(id);
        bool isSubscribed = callbacks?.GetInvocationList().Contains(callback) == true;
        if (!isSubscribed) slotCallbacks[id] = callbacks + callback;
    }

    public static void UnSubscribe(SlotReference id, Action callback) =>
        slotCallbacks[id] = slotCallbacks.GetValueOrDefault(id) - callback;

    /// <summary>
    /// Sets every shared colour that changes with the seasons to its value for a day, replacing any other override.
    /// </summary>
    public static void UpdateYearColors(int totalDays)
    {
        foreach (var seasonal in instance!._colorsOverYear)
            SetColor(seasonal.colorSlotReference, seasonal._gradient.Evaluate(Date.NormalizedYearPosition(totalDays)));
    }

    /// <summary>Returns whether two colours are equal within a rounding tolerance.</summary>
    public static bool IsSame(Colour a, Colour b) => (a - b).AsVector.LengthSquared() < SameColourDistanceSquared;

    /// <summary>
    /// Finds the asset that identifies a shared colour, such as the wall colour, by its name, ignoring case.
    /// </summary>
    public bool TryGetSlot(string slotName, [NotNullWhen(true)] out SlotReference? slot)
    {
        slot = colorPairDictionary.Keys
            .FirstOrDefault(key => key.name.Equals(slotName, StringComparison.OrdinalIgnoreCase));
        return slot is not null;
    }

    /// <summary>Returns the current value of a shared colour, such as the wall colour, or null if unknown.</summary>
    public Colour? GetColorLocal(SlotReference? id) => FindPair(id)?.color;

    /// <summary>Returns the current value of a shared colour, such as the wall colour, or else a fallback.</summary>
    public Colour GetColorLocal(SlotReference? id, Colour fallback) => GetColorLocal(id) ?? fallback;

    /// <summary>
    /// Gets the current value of a shared colour, such as the wall colour. For an unknown one, returns false and
    /// magenta.
    /// </summary>
    public bool TryGetColorLocal(SlotReference id, out Colour colour)
    {
        colour = GetColorLocal(id, Colour.Magenta);
        return FindPair(id) is not null;
    }

    /// <inheritdoc cref="SetColor"/>
    public void SetColorLocal(SlotReference? id, Colour? colour)
    {
        if (id is null) return;

        if (FindPair(id) is { } pair) OverrideAndNotify(id, pair, colour);
        else Log.Message($"{id} is not a key in this color dictionary");
    }

    ColorPair? FindPair(SlotReference? id) => id is null ? null : colorPairDictionary.GetValueOrDefault(id);

    static void OverrideAndNotify(SlotReference id, ColorPair pair, Colour? colour)
    {
        pair.Override(colour);
        onColorChanged.InvokeSafely(id.name, nameof(ColorManager));
        onColorChangedSlot.InvokeSafely(id, nameof(ColorManager));
        slotCallbacks.GetValueOrDefault(id).InvokeSafely(id);
    }
}
