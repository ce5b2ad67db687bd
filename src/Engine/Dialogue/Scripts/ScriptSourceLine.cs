using System.Text.RegularExpressions;

namespace Engine;

/// <summary>One row of a script, cut into what it says, its tags and its comment.</summary>
sealed partial class ScriptSourceLine
{
    /// <summary>Without indentation, tags and comment.</summary>
    public readonly string Text;
    public readonly int Indentation;
    public readonly string[] Tags = [];
    public readonly string Comment;

    public ScriptSourceLine(string source)
    {
        source = source.TrimEnd();
        Comment = CommentPattern().Match(source).Value;
        string code = source[..^Comment.Length].TrimEnd().Replace("\t", "    ");
        Text = code.TrimStart();
        Indentation = code.Length - Text.Length;
        if (!IsSpoken) return;
        string tags = TagPattern().Match(Text).Value;
        Text = Text[..^tags.Length];
        Tags = tags.Split('#', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
    }

    public bool IsAnswer => Text.StartsWith('*');
    public bool IsElse => Text == "else" || Text.StartsWith("else ", StringComparison.Ordinal);
    public bool IsSpoken => IsAnswer || LocalizedLine.HasSpeaker(Text);
    public string? LineId => Array.Find(Tags, static tag => tag.StartsWith("line:", StringComparison.Ordinal));

    [GeneratedRegex(@"(^|\s+)//.*$")]
    private static partial Regex CommentPattern();

    [GeneratedRegex(@"(\s+#[A-Za-z][\w:.-]*)+$")]
    private static partial Regex TagPattern();
}
