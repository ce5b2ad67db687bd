using Engine;

namespace Game;

/// <summary>Colours that go together, from which one is chosen by name or by lot.</summary>
public sealed class ColorPaletteAsset : Asset
{
    public required Dictionary<string, Colour> _colors;         // by name, at least one

    public bool HasColor(string colour) => _colors.ContainsKey(colour);
    public Colour GetColor(string colour) => _colors[colour];
    public Colour GetRandomColor() => GetRandomColor(SeedProvider.Random.GetSeed());

    /// <summary>The same seed always gives the same one.</summary>
    public Colour GetRandomColor(int seed) => _colors.Values.ElementAt((int)((uint)Rng.Draw(seed) % _colors.Count));
}
