using Engine;

namespace Framework;

/// <summary>
/// The mistakes in content in spite of which the game has started. Only a developer's game starts with any. As long as
/// there are some, it saves no run: what a mistake keeps from the player would be missing in the run for good.
/// </summary>
public static class ContentMistakes
{
    const int LongestList = 8;

    static readonly List<string> found = [];

    /// <summary>Whether the game may start in spite of mistakes in content. Tests and tools do not allow it.</summary>
    [field: CarriedOver("the program decides it")]
    public static bool AreTolerated { get; set; }

    public static IReadOnlyList<string> Found => found;

    /// <summary>Returns as many error messages as fit on the screen, and how many more there are.</summary>
    public static IEnumerable<string> Shorten(IReadOnlyCollection<string> messages)
    {
        int restCount = messages.Count - LongestList;
        return restCount <= 0 ? messages : messages.Take(LongestList).Append($"{restCount} more are in the log.");
    }

    /// <summary>Logs mistakes and keeps them to be shown. If they are not tolerated, it throws them instead.</summary>
    /// <exception cref="ContentError">There are mistakes. The message lists them, one a line.</exception>
    public static void Report(IEnumerable<string> mistakes)
    {
        string[] messages = [.. mistakes];
        if (messages.Length == 0) return;
        if (!AreTolerated) throw new ContentError(string.Join('\n', messages));

        foreach (string message in messages) Log.Error($"[Content] {message}");
        found.AddRange(messages);
    }
}
