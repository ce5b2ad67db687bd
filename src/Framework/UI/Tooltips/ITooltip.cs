using Engine;

namespace Framework;

/// <summary>Something that describes itself in a tooltip or a pop-up, such as a book, an item or a place.</summary>
public interface ITooltip
{
    /// <summary>Whether a picture illustrates the tooltip.</summary>
    bool hasSprite => GetSprite() is not null;

    /// <summary>Builds the tooltip's heading and body in the current language.</summary>
    TooltipData GetTooltipData();

    /// <summary>Returns the picture that illustrates the tooltip, or null if it has none.</summary>
    Picture? GetSprite() => null;
}

/// <summary>A tooltip that a screen words itself, from two texts that follow the language.</summary>
public sealed record TextTooltip(Text Heading, Text Body) : ITooltip
{
    readonly int variant = Rng.Wording();

    public TooltipData GetTooltipData() => new(Heading.Resolve(variant), Body.Resolve(variant));
}
