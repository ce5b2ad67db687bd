namespace Engine;

/// <summary>
/// A colour gradient: blends linearly between colour stops, whose positions usually run from 0 to 1. Content writes it
/// as <c>{ "0": "#10203F", "0.5": "#FFFFFF" }</c>.
/// </summary>
public sealed class Gradient(IReadOnlyDictionary<float, Colour> colours)
{
    readonly (float Position, Colour Colour)[] stops =
        [.. colours.Select(stop => (stop.Key, stop.Value)).OrderBy(stop => stop.Key)];

    public static implicit operator Gradient(Dictionary<float, Colour> colours) => new(colours);

    /// <summary>Returns the gradient's colour at a position, clamped at both ends; white if it has no stops.</summary>
    public Colour Evaluate(float position)
    {
        if (stops.Length == 0) return Colour.White;
        if (position <= stops[0].Position) return stops[0].Colour;
        if (position >= stops[^1].Position) return stops[^1].Colour;

        int next = 1;
        while (stops[next].Position < position) next++;

        var (from, to) = (stops[next - 1], stops[next]);
        return Colour.Lerp(from.Colour, to.Colour, (position - from.Position) / (to.Position - from.Position));
    }
}
