using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>
/// Colours that many share, each by its slot. The artists gave it one; the season, or a thing that stands in the slot, may lay
/// another over it. Paints of the world are inked anew at once, and whoever listens hears of it.
/// </summary>
public sealed class ColorManager : Asset
{
    public const string PATH = "ColorManager";
    const float SameColour = 9.9999994e-11f;

    static readonly Dictionary<SlotReference, Action?> slotCallbacks = [];

    public Dictionary<SlotReference, ColorPair> colorPairDictionary = [];
    public ColorOverYear[] _colorsOverYear = [];

    /// <summary>Of every slot: first by its name, then by itself.</summary>
    public static event Action<string>? onColorChanged;
    public static event Action<SlotReference>? onColorChangedSlot;

    /// <summary>Nothing before the start has come to it.</summary>
    public static ColorManager? instance { get; private set; }

    /// <summary>A step of the start.</summary>
    public static void InitAsync()
    {
        instance = CMSManager.Get<ColorManager>(PATH);
        foreach (var pair in instance.colorPairDictionary.Values) pair.Override(null);
        Date.Today.AddListener(static () => UpdateYearColors(Date.Today.TotalDays));
        UpdateYearColors(Date.Today.TotalDays);
    }

    /// <summary>Magenta for an unknown slot.</summary>
    public static Colour GetColor(SlotReference? id) => Find(id)?.color ?? Colour.Magenta;

    /// <summary>Lays a colour over the slot's own; nothing takes it away.</summary>
    public static void SetColor(SlotReference? id, Colour? colour)
    {
        if (id is null) return;
        if (Find(id) is { } pair) Change(id, pair, colour);
        else Log.Message($"{id} is not a key in this color dictionary");
    }

    /// <summary>For whoever laid this colour there: if another one came later, that one stays.</summary>
    public static void RemoveColor(SlotReference? id, Colour colour)
    {
        if (Find(id) is { overrideColor: { } present } pair && IsSame(present, colour)) Change(id!, pair, null);
    }

    /// <summary>Called whenever the slot has been given a colour, if only the same again; once, however often it asks.</summary>
    public static void Subscribe(SlotReference id, Action callback) => slotCallbacks[id] = slotCallbacks.GetValueOrDefault(id) - callback + callback;
    public static void UnSubscribe(SlotReference id, Action callback) => slotCallbacks[id] = slotCallbacks.GetValueOrDefault(id) - callback;

    /// <summary>The seasons lay their colours over all others.</summary>
    public static void UpdateYearColors(int totalDays)
    {
        foreach (var year in instance!._colorsOverYear) SetColor(year.colorSlotReference, year._gradient.Evaluate(Date.NormalizedYearPosition(totalDays)));
    }

    public static bool IsSame(Colour a, Colour b) => (a - b).AsVector.LengthSquared() < SameColour;

    /// <summary>By its name, in capitals or not.</summary>
    public bool TryGetSlot(string slotName, [NotNullWhen(true)] out SlotReference? slot) =>
        (slot = colorPairDictionary.Keys.FirstOrDefault(key => key.name.Equals(slotName, StringComparison.OrdinalIgnoreCase))) is not null;

    public bool TryGetColorLocal(SlotReference id, out Colour colour)
    {
        colour = colorPairDictionary.GetValueOrDefault(id)?.color ?? Colour.Magenta;
        return colorPairDictionary.ContainsKey(id);
    }

    static ColorPair? Find(SlotReference? id)
    {
        if (instance is null) Log.Warning("Make sure to init Color Listener Prior to Use");
        return id is null ? null : instance?.colorPairDictionary.GetValueOrDefault(id);
    }

    static void Change(SlotReference id, ColorPair pair, Colour? colour)
    {
        pair.Override(colour);
        onColorChanged.InvokeSafely(id.name, nameof(ColorManager));
        onColorChangedSlot.InvokeSafely(id, nameof(ColorManager));
        slotCallbacks.GetValueOrDefault(id).InvokeSafely(id);
    }
}

/// <summary>The colour of a slot, and the paints of the world that it inks.</summary>
public sealed class ColorPair : IValidatable
{
    public Colour? _color;                      // nothing: its first paint knows
    public string[] paints = [];

    internal Colour? overrideColor { get; private set; }
    public Colour color => overrideColor ?? _color ?? ModelLibrary.Moods.CreateMood().Paints[ModelLibrary.Moods.PaintIndexOf(paints[0])];

    internal void Override(Colour? colour)
    {
        overrideColor = colour;
        foreach (string paint in paints) PaintPalette.SetOverride(ModelLibrary.Moods.PaintIndexOf(paint), colour ?? _color);
    }

    void IValidatable.Validate()
    {
        if (_color is null && paints.Length == 0) throw new ContentError("a slot needs a '_color' or 'paints'");
    }
}

/// <summary>A slot that changes its colour with the days of the year, from 0 to 1.</summary>
public sealed class ColorOverYear
{
    public required SlotReference colorSlotReference;
    public required Gradient _gradient;
}
