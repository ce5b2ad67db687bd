namespace Engine;

/// <summary>
/// How the world looks at a time of day, in a season, in a weather: the colours of all paints and the values of shaders by name.
/// Made by a <see cref="MoodTable"/>.
/// </summary>
public sealed class Mood(IReadOnlyCollection<string> words, Dictionary<string, float[]> values, IReadOnlyList<string> paints)
{
    internal Dictionary<string, float[]> Values => values;

    /// <summary>By the numbers that vertices carry.</summary>
    public IReadOnlyList<Colour> Paints { get; } = [.. paints.Select(name => values[name] is var rgb ? new Colour(rgb[0], rgb[1], rgb[2]) : default)];

    /// <summary>On the way to another mood; recipes still see this one.</summary>
    public Mood BlendTowards(Mood other, float share) => share <= 0 ? this : new(words, values.ToDictionary(
        static value => value.Key, value => other.Values.TryGetValue(value.Key, out float[]? goal) ? Mix(value.Value, goal, share) : value.Value), paints);

    /// <summary>The same, for one more word that recipes may ask about.</summary>
    public Mood WithTag(string word) => new([.. words, word], values, paints);

    /// <summary>
    /// Whether a line of a recipe is wanted: "when winter spring" keeps it for either, "when winter when snow" for both at once,
    /// "unless winter rain" for neither.
    /// </summary>
    public bool Allows(Clause line) => line.Modifiers.TrueForAll(modifier => modifier.Name switch
    {
        "when" => modifier.Words.Exists(words.Contains),
        "unless" => !modifier.Words.Exists(words.Contains),
        _ => true,
    });

    static float[] Mix(float[] from, float[] to, float share) => [.. from.Select((value, i) => float.Lerp(value, to[i], share))];
}
