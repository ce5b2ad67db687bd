using Framework;

namespace Game;

/// <summary>Names a place as what a tooltip explains.</summary>
public sealed class LocationReference : TooltipReference
{
    public LocationTemplate? _item;

    public override ITooltip? GetTooltip() => _item;
}
