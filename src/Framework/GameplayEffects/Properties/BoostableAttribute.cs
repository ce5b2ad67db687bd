using Engine;

namespace Framework;

/// <summary>
/// An asset that is a trait of items, such as "wooden". Its value multiplies the bonuses that such items give and
/// can be boosted itself. The player can filter items by it.
/// </summary>
public sealed class BoostableAttribute : BoostableProperty
{
    /// <summary>Whether the name of this item trait is left out of item descriptions.</summary>
    public bool hide = true;

    /// <summary>A tooltip that explains this item trait, in place of the list of its boosts, or null.</summary>
    public TooltipAsset? tooltipAsset;

    public Conditional useAsFilterCondition = (Condition)false;
    public Conditional useAsItemIconCondition = (Condition)false;

    /// <summary>Whether the filter is shown at all times, even while the player has no item with this trait.</summary>
    public bool isAlwaysVisibleAsFilterInCustomization;

    /// <summary>A property whose tooltip is shown in place of this item trait's own, or null.</summary>
    [NoCycles] public BoostableProperty? overrideProperty;

    public BoostableAttribute()
    {
        valueGetter = new MultiplierValue();
        propertyDescription = "Empty";
    }

    public override bool IgnoreAttributes => true;

    /// <summary>Whether this item trait is currently offered as a filter for the player's items.</summary>
    public bool UseAsFilter => useAsFilterCondition.Evaluate();

    /// <summary>Whether the icon of this item trait is currently shown on the items that have the trait.</summary>
    public bool UseAsItemIcon => icon is not null && useAsItemIconCondition.Evaluate();

    /// <summary>Creates a UI element that shows the icon of this item trait.</summary>
    public Image CreateIcon(float size) => new(icon) { Size = new(size), IsHitTarget = false };

    public override TooltipData GetTooltipData() =>
        overrideProperty?.GetTooltipData() ?? tooltipAsset?.GetTooltipData() ?? DescribeAllEffects();

    public override void SetupQuery(CMSDataTree root)
    {
        root.Enqueue(this, typeof(BoostableProperty));
        base.SetupQuery(root);
    }
}
