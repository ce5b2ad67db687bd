namespace Engine;

/// <summary>
/// The look of the world for one combination of tags, such as time of day, season and weather: the colours of all
/// paints and the values of shader uniforms. Created by a <see cref="MoodTable"/>.
/// </summary>
public sealed class Mood(
    IReadOnlyCollection<string> tags, Dictionary<string, float[]> values, IReadOnlyList<string> paintNames)
{
    /// <summary>
    /// The colour palette for one time of day, season and weather, by the palette index that vertices store.
    /// </summary>
    public IReadOnlyList<Colour> Paints { get; } = [.. paintNames.Select(name => ToColour(values[name]))];

    /// <summary>
    /// The values of all palette colours and shader uniforms for one time of day, season and weather, by name.
    /// </summary>
    internal Dictionary<string, float[]> Values => values;

    /// <summary>
    /// Returns a lighting mood whose palette colours and shader uniforms are interpolated from this one towards
    /// another. It keeps this one's tags, such as "dusk".
    /// </summary>
    /// <param name="amount">From 0 for this mood's values to 1 for those of the other mood.</param>
    public Mood BlendTowards(Mood other, float amount)
    {
        if (amount <= 0) return this;

        var blended = new Dictionary<string, float[]>(values.Count);
        foreach (var (name, from) in values)
            blended[name] = other.Values.TryGetValue(name, out float[]? to) ? Lerp(from, to, amount) : from;
        return new(tags, blended, paintNames);
    }

    /// <summary>
    /// Returns a copy of this lighting mood with the same colours and one more tag, which model recipes can test to
    /// include or omit shapes.
    /// </summary>
    public Mood WithTag(string tag) => new([.. tags, tag], values, paintNames);

    /// <summary>
    /// Returns whether the conditions on a line of a model recipe hold for this lighting mood's tags.
    /// "when winter spring" needs either tag, "when winter when snow" both, and "unless winter rain" neither.
    /// </summary>
    public bool Allows(Clause line) => line.Modifiers.TrueForAll(modifier => modifier.Name switch
    {
        "when" => modifier.Words.Exists(tags.Contains),
        "unless" => !modifier.Words.Exists(tags.Contains),
        _ => true,
    });

    static Colour ToColour(float[] rgb) => new(rgb[0], rgb[1], rgb[2]);

    static float[] Lerp(float[] from, float[] to, float amount) =>
        [.. from.Select((value, i) => float.Lerp(value, to[i], amount))];
}
