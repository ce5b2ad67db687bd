using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>
/// Finds what players would read although nobody has written it for them: what other programs leave in a text, and
/// marks that mean something elsewhere.
/// </summary>
static partial class StrayMarks
{
    static readonly (Regex Pattern, string Advice)[] inAllTexts =
    [
        (SheetQuotes, "has the quotes of a spreadsheet program: remove them, and halve those that it has doubled. "
            + "Where quotes are meant, write “ and ”"),
        (SheetError, "is what a spreadsheet program makes of a text that it takes for a formula: write the text anew"),
        (LostLetter, "has lost a letter: write it anew, and save the file with the encoding UTF-8"),
        (EscapedCharacter, "is shown as it is written: use the character itself, and <br> for a line break"),
        (UnfinishedTag, "is a tag without its '>'"),
        (ScriptCall, "is shown as it is written: put the whole call into braces"),
    ];

    /// <summary>A cell in quotes, with its own quotes doubled, or the first line of one with line breaks.</summary>
    [GeneratedRegex("""^"(?:[^"\t]|"")*(?:"(?=\t|$)|$)""")]
    static partial Regex SheetQuotes { get; }

    [GeneratedRegex(@"^#(?:NAME\?|VALUE!|REF!|NULL!|NUM!|N/A|DIV/0!|ERROR!)$")]
    static partial Regex SheetError { get; }

    [GeneratedRegex(@"\p{L}*\p{L}\?\p{Ll}+")]
    static partial Regex LostLetter { get; }

    [GeneratedRegex(@"\\[nrt""']|&(?:#\d+|amp|lt|gt|quot|apos|nbsp);")]
    static partial Regex EscapedCharacter { get; }

    [GeneratedRegex(@"</?[a-z][^>]*$")]
    static partial Regex UnfinishedTag { get; }

    [GeneratedRegex(@"\p{L}+'\p{L}*")]
    static partial Regex StraightApostrophe { get; }

    [GeneratedRegex(@"\w+\([$""][^)]*\)|\w+\(\)")]
    static partial Regex ScriptCall { get; }

    /// <summary>Matches a semicolon after which a sentence goes on, where variants would end.</summary>
    [GeneratedRegex("; .*")]
    static partial Regex RealSemicolon { get; }

    /// <summary>Matches what looks like the address of a picture, in one of the folders for single pictures.</summary>
    [GeneratedRegex(@"^(?:icons|items|covers|stamps|letters|clues|news|achievements)(?:/[\w-]+)+$")]
    static partial Regex PictureAddress { get; }

    /// <summary>Returns an error message for each mark that does not belong into a text, or into its key.</summary>
    public static IEnumerable<string> FindIn(string key, string text)
    {
        foreach (var (pattern, advice) in inAllTexts)
        {
            if (Array.Find([pattern.Match(key), pattern.Match(text)], static match => match.Success) is { } match)
                yield return $"'{match.Value}' {advice}";
        }

        // Only in the text: a key can hold the name of an asset, and that may have one.
        if (StraightApostrophe.Match(text) is { Success: true } word)
            yield return $"'{word.Value}' has the apostrophe of a typewriter: write ’";

        bool hasVariants = !key.StartsWith("line:", StringComparison.Ordinal);
        if (hasVariants && RealSemicolon.Match(text) is { Success: true } rest)
            yield return $"'{rest.Value}' is another variant of the text: for a real semicolon, write SEMICOLON";

        bool isPicture = PictureAddress.IsMatch(text) || key.StartsWith("Icon_", StringComparison.Ordinal);
        if (isPicture && !Picture.Exists(text)) yield return $"there is no picture '{text}'";
    }
}
