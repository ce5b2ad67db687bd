namespace Engine;

/// <summary>A bar of written music: its symbols, or several alternatives, of which one is played each time.</summary>
sealed class ScoreBar(string[][] alternatives)
{
    /// <summary>What stands between the alternatives of a bar, and of a form.</summary>
    public const string Separator = "/";

    public IReadOnlyList<string[]> Alternatives => alternatives;

    public static ScoreBar Parse(ReadOnlySpan<string> words)
    {
        var alternatives = new List<string[]>();
        foreach (var range in words.Split(Separator)) alternatives.Add(words[range].ToArray());
        return new([.. alternatives]);
    }

    public string[] Choose(Random random) =>
        alternatives.Length == 1 ? alternatives[0] : alternatives[random.Next(alternatives.Length)];
}
