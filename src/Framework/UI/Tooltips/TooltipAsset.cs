using Engine;

namespace Framework;

/// <summary>An asset that is just a tooltip, for explaining something that has no asset of its own.</summary>
public sealed class TooltipAsset : Asset, ITooltip
{
    /// <summary>The tooltip's text: "heading;body", or just a body.</summary>
    public LocalizedString description = new();

    /// <summary>An optional key whose text is the address of the tooltip's picture in the current language.</summary>
    public LocalizedString illustrativeSprite = new();

    public bool hasSprite => !illustrativeSprite.IsKeyNullOrEmpty;

    public TooltipData GetTooltipData() => TooltipData.FromLocalizedString(description);

    public Picture? GetSprite() =>
        illustrativeSprite.GetBaseStrings() is [var address, ..] ? Picture.FromText(address) : null;
}
