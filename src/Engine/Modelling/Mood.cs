namespace Engine;

/// <summary>
/// How the world looks at a time of day, in a season, in a weather: the colours of all paints and the values of shaders by name.
/// Made by a <see cref="MoodTable"/>.
/// </summary>
public sealed class Mood(IReadOnlyCollection<string> words, IReadOnlyDictionary<string, float[]> values, IReadOnlyList<string> paints)
{
    public IReadOnlyDictionary<string, float[]> Values => values;

    /// <summary>By the numbers that vertices carry.</summary>
    public IReadOnlyList<Colour> Paints { get; } = [.. paints.Select(name => values[name] is var rgb ? new Colour(rgb[0], rgb[1], rgb[2]) : default)];

    /// <summary>Whether a line of a recipe is wanted: "when winter spring" keeps it for either.</summary>
    public bool Allows(Phrase line) => line.Get("when") is not { } when || when.Words.Exists(words.Contains);
}
