using Engine;

namespace Game;

/// <summary>The default and override colours of one colour slot, and the model paints that follow the slot.</summary>
public sealed class ColorPair : IValidatable
{
    /// <summary>The default colour of the slot, or null to use the colour of the slot's first paint.</summary>
    public Colour? _color;

    /// <summary>The names of the paints in the mood table that take on the colour slot's colour.</summary>
    public string[] paints = [];

    /// <summary>The current colour of the slot: its override if there is one, and otherwise its default.</summary>
    public Colour color => overrideColor ?? _color ?? GetFirstPaintColour();

    internal Colour? overrideColor { get; private set; }

    /// <summary>Sets a colour slot's override, or clears it with null, and recolours the slot's paints.</summary>
    internal void Override(Colour? colour)
    {
        overrideColor = colour;
        foreach (string paint in paints)
            PaintPalette.SetOverride(ModelLibrary.Moods.PaintIndexOf(paint), colour ?? _color);
    }

    void IValidatable.Validate()
    {
        if (_color is null && paints.Length == 0) throw new ContentError("a colour slot needs a '_color' or 'paints'");
    }

    Colour GetFirstPaintColour()
    {
        var moods = ModelLibrary.Moods;
        return moods.CreateMood().Paints[moods.PaintIndexOf(paints[0])];
    }
}
