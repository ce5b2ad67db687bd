namespace Engine;

/// <summary>A colour that changes over a position, usually from 0 to 1. Written as <c>{ "0": "#10203F", "0.5": "#FFFFFF" }</c>.</summary>
public sealed class Gradient(IReadOnlyDictionary<float, Colour> colours)
{
    readonly (float Position, Colour Colour)[] keys = [.. colours.Select(key => (key.Key, key.Value)).OrderBy(key => key.Key)];

    public static implicit operator Gradient(Dictionary<float, Colour> colours) => new(colours);

    public Colour Evaluate(float position)
    {
        if (keys.Length == 0) return Colour.White;
        if (position <= keys[0].Position) return keys[0].Colour;
        if (position >= keys[^1].Position) return keys[^1].Colour;
        int next = 1;
        while (keys[next].Position < position) next++;
        var (from, to) = (keys[next - 1], keys[next]);
        return Colour.Lerp(from.Colour, to.Colour, (position - from.Position) / (to.Position - from.Position));
    }
}
