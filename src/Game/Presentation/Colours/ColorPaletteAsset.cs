using Engine;

namespace Game;

/// <summary>Colours that go together, from which one is chosen by number, by name or by lot.</summary>
public sealed class ColorPaletteAsset : Asset, IValidatable
{
    public ColorAsset[] _colors = [new()];

    public Colour GetColor(int index) => _colors[index]._color;

    /// <summary>Magenta for a name that it does not have.</summary>
    public Colour GetColor(string colour) => GetColorAsset(colour)?._color ?? Colour.Magenta;

    public bool HasColor(string colour) => GetColorAsset(colour) is not null;
    public ColorAsset? GetColorAsset(string colour) => Array.Find(_colors, entry => entry._name == colour);
    public ColorAsset GetRandomColorAsset() => Cards.RandomEntry(_colors)!;
    public Colour GetRandomColor() => GetRandomColorAsset()._color;

    /// <summary>The same seed always gives the same one.</summary>
    public Colour GetRandomColor(int seed) => GetColor((int)((uint)Rng.Hash(seed) % _colors.Length));

    void IValidatable.Validate()
    {
        if (_colors.Length == 0) throw new ContentError("a palette needs a colour");
    }
}

public sealed class ColorAsset
{
    public string _name = "";
    public Colour _color = Colour.Magenta;
}
