using System.Text.RegularExpressions;

namespace Engine;

/// <summary>One line of a dialogue script's source, split into indentation, text, tags and comment.</summary>
sealed partial class ScriptSourceLine
{
    /// <summary>The text of a dialogue script line without its indentation, hash tags and comment.</summary>
    public readonly string Text;

    /// <summary>The number of leading spaces in a line of a dialogue script. A tab counts as four.</summary>
    public readonly int Indentation;

    /// <summary>The hash tags at the end of a spoken line or answer, without their "#".</summary>
    public readonly string[] Tags = [];

    /// <summary>
    /// The trailing "//" comment of a dialogue script line with the white space before it, or "" for none.
    /// </summary>
    public readonly string Comment;

    public ScriptSourceLine(string source)
    {
        source = source.TrimEnd();
        Comment = CommentPattern().Match(source).Value;

        string code = source[..^Comment.Length].TrimEnd().Replace("\t", "    ");
        Text = code.TrimStart();
        Indentation = code.Length - Text.Length;
        if (!IsDialogueText) return;

        string tags = TagPattern().Match(Text).Value;
        Text = Text[..^tags.Length];
        Tags = tags.Split('#', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
    }

    public bool IsOption => Text.StartsWith('*');
    public bool IsElse => Text == "else" || Text.StartsWith("else ", StringComparison.Ordinal);

    /// <summary>
    /// Whether a line of a dialogue script is text that the player reads: a spoken line or an answer.
    /// </summary>
    public bool IsDialogueText => IsOption || LocalizedLine.HasSpeaker(Text);

    public string? LineId => Array.Find(Tags, static tag => tag.StartsWith("line:", StringComparison.Ordinal));

    [GeneratedRegex(@"(^|\s+)//.*$")]
    private static partial Regex CommentPattern();

    [GeneratedRegex(@"(\s+#[A-Za-z][\w:.-]*)+$")]
    private static partial Regex TagPattern();
}
