namespace Game;

/// <summary>Base class of the records through which content or a screen names what a tooltip explains.</summary>
public abstract class TooltipReference
{
    /// <summary>Returns what the tooltip explains at present, or null if there is nothing.</summary>
    public abstract ITooltip? GetTooltip();
}

/// <summary>Names an item as what a tooltip explains.</summary>
public sealed class EquipableItemReference : TooltipReference
{
    public EquipableItem? _item;

    public override ITooltip? GetTooltip() => _item;
}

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

/// <summary>Names a plain tooltip asset as what a tooltip shows.</summary>
public sealed class TooltipAssetReference : TooltipReference
{
    public TooltipAsset? _item;

    public override ITooltip? GetTooltip() => _item;
}

/// <summary>Names a game parameter that effects can change as what a tooltip explains.</summary>
public sealed class PropertyReference : TooltipReference
{
    public BoostableProperty? _item;

    public override ITooltip? GetTooltip() => _item;
}

/// <summary>Names a place as what a tooltip explains.</summary>
public sealed class LocationReference : TooltipReference
{
    public LocationTemplate? _item;

    public override ITooltip? GetTooltip() => _item;
}
