using Engine;

namespace Game;

/// <summary>A source of tooltip content, such as a book, an item or a place.</summary>
public interface ITooltip
{
    TooltipData GetTooltipData();
    Picture? GetSprite() => null;
}

/// <summary>The heading and body text of a tooltip or pop-up. Either may be empty.</summary>
public sealed record TooltipData(string H1, string Body)
{
    /// <summary>
    /// Builds tooltip content from a list of texts: a single one is the body; of several, the first two are heading and
    /// body.
    /// </summary>
    public static TooltipData FromTexts(params string[] texts) => texts switch
    {
        [] => new("", ""),
        [var body] => new("", body),
        [var heading, var body, ..] => new(heading, body),
    };
}
