using Engine;

namespace Game;

/// <summary>Something the player can ask about: a book, a thing, a place.</summary>
public interface ITooltip
{
    TooltipData GetTooltipData();
    Picture? GetSprite() => null;
}

/// <summary>What a tooltip or a pop-up says. Either text may be empty.</summary>
public sealed record TooltipData(string H1, string Body)
{
    /// <summary>One text is the body, of several the first is the heading.</summary>
    public static TooltipData FromTexts(params string[] texts) => texts switch
    {
        [] => new("", ""),
        [var body] => new("", body),
        [var heading, var body, ..] => new(heading, body),
    };
}
