using Engine;
using Framework;

namespace Game;

/// <summary>
/// How an offer looks in its slot: a picture, with the sounds of a purchase and of a refusal. Content may write just
/// the picture's name.
/// </summary>
public sealed record PurchasableItemVisualization
{
    /// <summary>The picture, or null for the icon of the offered item.</summary>
    public Picture? picture;

    /// <summary>The model that the reveal shows, or null for that of the offered item, or else the picture.</summary>
    public ModelName? model;

    public AudioEffect? purchase, noPurchase;

    public static implicit operator PurchasableItemVisualization(string picture) => new() { picture = picture };
}

/// <summary>What one offer has chosen from its template's looks and wordings, in the current language.</summary>
public sealed record PurchasableObjectVisualization
{
    public required PurchasableItemVisualization visual;
    public required Colour keyColor;
    public required string title, description;

    /// <summary>What the tooltip of the offer explains, or null.</summary>
    public ITooltip? tooltip;
}
