namespace Framework;

/// <summary>Base class of the records through which content or a screen names what a tooltip explains.</summary>
public abstract class TooltipReference
{
    /// <summary>Returns what the tooltip explains at present, or null if there is nothing.</summary>
    public abstract ITooltip? GetTooltip();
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
