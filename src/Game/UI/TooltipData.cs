using Engine;

namespace Game;

/// <summary>Something that describes itself in a tooltip or a pop-up, such as a book, an item or a location.</summary>
public interface ITooltip
{
    /// <summary>Builds the tooltip's heading and body in the current language.</summary>
    TooltipData GetTooltipData();

    /// <summary>Returns the picture that illustrates the tooltip, or null if it has none.</summary>
    Picture? GetSprite() => null;
}

/// <summary>The heading and body of a tooltip or pop-up, as translated rich text. Either may be empty.</summary>
public sealed record TooltipData(string H1, string Body)
{
    /// <summary>
    /// Creates tooltip data from a list: a single text is the body; of several, the first is the heading.
    /// </summary>
    public static TooltipData FromTexts(params string[] texts) => texts switch
    {
        [] => new("", ""),
        [var body] => new("", body),
        [var heading, var body, ..] => new(heading, body),
    };
}
