using System.Text.RegularExpressions;

namespace Engine;

/// <summary>A line of dialogue ready for display: its speaker, its translated text and its tags.</summary>
public sealed partial class LocalizedLine
{
    public readonly string Id;

    /// <summary>
    /// The dialogue line as written or translated, with speaker and placeholders: <c>Pim: It is {0} steps.</c> A line
    /// without a speaker starts with a colon if its first word would otherwise be read as one.
    /// </summary>
    public readonly string RawText;

    /// <summary>The values that replace the placeholders {0}, {1} and so on in a line of dialogue.</summary>
    public readonly IReadOnlyList<string> Substitutions;

    /// <summary>
    /// The hash tags that follow a dialogue line in its script, without the "#" and without the line's id.
    /// </summary>
    public readonly IReadOnlyList<string> Tags;

    /// <summary>
    /// The name of the character who speaks the dialogue line; empty for narration and the player's answers.
    /// </summary>
    public readonly string CharacterName;

    /// <summary>
    /// The dialogue line's text for display: without the speaker's name, and with all placeholders filled.
    /// </summary>
    public readonly string Text;

    public LocalizedLine(string id, string rawText, IReadOnlyList<string> substitutions, IReadOnlyList<string> tags)
    {
        Id = id;
        RawText = rawText;
        Substitutions = substitutions;
        Tags = tags;

        var speaker = SpeakerPattern().Match(rawText);
        CharacterName = speaker.Groups[1].Value;
        Text = FillPlaceholders(rawText[speaker.Length..], substitutions);
    }

    /// <summary>Whether a text starts with a speaker prefix: "Pim: ", or just ": " for narration.</summary>
    internal static bool HasSpeaker(string text) => SpeakerPattern().IsMatch(text);

    /// <summary>
    /// Replaces {0}, {1} and so on in a text. A placeholder without a value stays as it is. The full stop after a value
    /// that ends with a question or exclamation mark, like some titles, is left out.
    /// </summary>
    internal static string FillPlaceholders(string text, IReadOnlyList<string> substitutions) =>
        PlaceholderPattern().Replace(text, placeholder =>
        {
            bool hasValue = int.TryParse(placeholder.Groups[1].Value, out int index) && index < substitutions.Count;
            if (!hasValue) return placeholder.Value;

            string value = substitutions[index];
            return value is [.., '?' or '!'] ? value : value + placeholder.Groups[2].Value;
        });

    [GeneratedRegex(@"^(\w*):(\s+|$)")]
    private static partial Regex SpeakerPattern();

    [GeneratedRegex(@"\{(\d+)\}(\.?)")]
    private static partial Regex PlaceholderPattern();
}
