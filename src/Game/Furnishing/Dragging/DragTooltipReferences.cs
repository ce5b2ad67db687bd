using Framework;

namespace Game;

/// <summary>Names the item that stands in a slot of the shop at the moment as what a tooltip explains.</summary>
public sealed class DragTargetTooltipReference : TooltipReference
{
    public DragTarget? _dragTarget;

    public override ITooltip? GetTooltip() => _dragTarget?.GetMyItem();
}

/// <summary>Names the item of a card on the furnishing screen as what a tooltip explains.</summary>
public sealed class DragSourceTooltipReference : TooltipReference
{
    public EquipableItemUISlot? _slot;

    public override ITooltip? GetTooltip() => _slot?.EquipableItem;
}
