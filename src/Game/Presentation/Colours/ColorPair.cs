using Engine;

namespace Game;

/// <summary>
/// The default and the override of one shared colour, such as the wall colour, and the entries of the 3D models'
/// palette that follow it.
/// </summary>
public sealed class ColorPair : IValidatable
{
    /// <summary>
    /// The default value of a shared colour, or null to take it from the first model palette entry that it controls.
    /// </summary>
    public Colour? _color;

    /// <summary>The names of the entries in the 3D models' colour palette that take on this shared colour.</summary>
    public string[] paints = [];

    /// <summary>
    /// The current value of a shared colour: its override if there is one, and otherwise its default.
    /// </summary>
    public Colour color => overrideColor ?? _color ?? GetFirstPaintColour();

    internal Colour? overrideColor { get; private set; }

    /// <summary>
    /// Overrides a shared colour, or clears the override with null, and updates the entries of the 3D models' palette
    /// that follow it.
    /// </summary>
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
