using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Reads the text files that people write, and refuses those in which letters have been lost.</summary>
public static partial class TextFile
{
    /// <summary>Matches what a letter in UTF-8 becomes in a program that reads each of its bytes as a letter.</summary>
    [GeneratedRegex("[ÂÃ][¡-º¼-¿]|â€")]
    static partial Regex SplitLetter { get; }

    /// <summary>Returns the text of a file in UTF-8, or in UTF-16 with a byte order mark.</summary>
    /// <param name="name">What an error message calls the file.</param>
    /// <exception cref="ContentError">The file cannot be read, or has another encoding.</exception>
    public static string Read(string path, string name)
    {
        try
        {
            return Check(File.ReadAllText(path), name);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new ContentError(error.Message, name);
        }
    }

    /// <summary>Returns a text, unless it was decoded from another encoding than it has.</summary>
    /// <param name="name">What an error message calls the text.</param>
    /// <exception cref="ContentError">The text has lost letters. The message names the line of the first.</exception>
    public static string Check(string text, string name = "")
    {
        // A decoder puts U+FFFD in place of what it cannot read. Text in UTF-16 without a mark is full of zeros.
        int index = text.AsSpan().IndexOfAny('\uFFFD', '\0');
        if (index >= 0)
        {
            throw ErrorAt(
                index,
                "a letter is lost here: save the file with the encoding UTF-8, not ANSI, or write the letter anew");
        }

        foreach (var split in SplitLetter.EnumerateMatches(text))
        {
            string letters = text.Substring(split.Index, split.Length);
            throw ErrorAt(
                split.Index,
                $"'{letters}' was one letter before a program took the file for ANSI: open an earlier copy as UTF-8");
        }
        return text;

        ContentError ErrorAt(int place, string problem) =>
            new(problem, $"{name}({text.AsSpan(0, place).Count('\n') + 1})");
    }
}
