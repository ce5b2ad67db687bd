using Engine;
using Framework;

namespace Game;

/// <summary>A palette of named colours, from which one is picked by index, by name or at random.</summary>
public sealed class ColorPaletteAsset : Asset, IValidatable
{
    public ColorAsset[] _colors = [new()];

    public Colour GetColor(int index) => _colors[index]._color;

    /// <summary>Returns a palette's colour by name, or magenta if the palette has no such name.</summary>
    public Colour GetColor(string colourName) => GetColorAsset(colourName)?._color ?? Colour.Magenta;

    public bool HasColor(string colourName) => GetColorAsset(colourName) is not null;
    public ColorAsset? GetColorAsset(string colourName) => Array.Find(_colors, entry => entry._name == colourName);
    public ColorAsset GetRandomColorAsset() => Cards.RandomEntry(_colors)!;
    public Colour GetRandomColor() => GetRandomColorAsset()._color;

    /// <summary>Returns a pseudo-random colour of a palette; the same seed gives the same colour.</summary>
    public Colour GetRandomColor(int seed) => GetColor((int)((uint)Rng.Hash(seed) % _colors.Length));

    void IValidatable.Validate()
    {
        if (_colors.Length == 0) throw new ContentError("a palette needs at least one colour");
    }
}

/// <summary>One named colour in a palette.</summary>
public sealed class ColorAsset
{
    public string _name = "";
    public Colour _color = Colour.Magenta;
}
