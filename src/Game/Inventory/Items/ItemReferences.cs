using Framework;

namespace Game;

/// <summary>Names an item as what a tooltip explains.</summary>
public sealed class EquipableItemReference : TooltipReference
{
    public EquipableItem? _item;

    public override ITooltip? GetTooltip() => _item;
}

/// <summary>A reference to the icon of an item's gameplay effect.</summary>
public sealed class ItemSpriteDataSource : SpriteDataSourceReference
{
    public EquipableItem? item;

    public override ISpriteDataSource? Get() => item?.gameplayEffect;
}
