namespace Game;

/// <summary>What the game does with texts all over the place.</summary>
public static class StringExtensions
{
    /// <summary>
    /// The number under which a name, or a name and what happened to it, is known in saves and tag tables. It never changes:
    /// old saves depend on it.
    /// </summary>
    public static int ToHash(this string? text, string? more = null)
    {
        int hash = 23;
        foreach (char letter in text ?? "") hash = unchecked(hash * 31 + letter);
        foreach (char letter in more ?? "") hash = unchecked(hash * 31 + letter);
        return hash;
    }
}
