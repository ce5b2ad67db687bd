using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// A line as views get it: who speaks, what is said in the player's language, and the tags from the script. Also takes a
/// translated text apart: <c>Pim: It is {0} steps.</c> A text without speaker that looks as if it had one begins with a colon.
/// </summary>
public sealed partial class LocalizedLine
{
    public readonly string Id, RawText;
    public readonly IReadOnlyList<string> Substitutions, Tags;

    /// <summary>Empty when nobody speaks.</summary>
    public readonly string CharacterName;
    /// <summary>Without the speaker's name, all gaps filled.</summary>
    public readonly string Text;

    public LocalizedLine(string id, string rawText, IReadOnlyList<string> substitutions, IReadOnlyList<string> tags)
    {
        (Id, RawText, Substitutions, Tags) = (id, rawText, substitutions, tags);
        var speaker = Speaker().Match(rawText);
        CharacterName = speaker.Groups[1].Value;
        Text = Fill(rawText[speaker.Length..], substitutions);
    }

    internal static bool HasSpeaker(string text) => Speaker().IsMatch(text);

    internal static string Fill(string text, IReadOnlyList<string> substitutions) => Gap().Replace(text, gap =>
        int.TryParse(gap.Groups[1].Value, out int number) && number < substitutions.Count ? substitutions[number] : gap.Value);

    [GeneratedRegex(@"^(\w*):(\s+|$)")]
    private static partial Regex Speaker();

    [GeneratedRegex(@"\{(\d+)\}")]
    private static partial Regex Gap();
}
