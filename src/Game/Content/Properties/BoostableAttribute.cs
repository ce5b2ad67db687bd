using Engine;

namespace Game;

/// <summary>
/// An asset that is a trait of items, such as "wooden". Its value multiplies the boosts that such items give and can be
/// boosted itself. The player can filter items by it.
/// </summary>
public sealed class BoostableAttribute : BoostableProperty
{
    /// <summary>Whether the attribute's name is left out of item descriptions.</summary>
    public bool hide = true;

    public Picture? icon;
    public Conditional useAsFilterCondition = (Condition)false;
    public Conditional useAsItemIconCondition = (Condition)false;

    /// <summary>A property whose tooltip is shown in place of the attribute's own, or null.</summary>
    [NoCycles] public BoostableProperty? overrideProperty;

    public BoostableAttribute() => valueGetter = new MultiplierValue();

    public override bool IgnoreAttributes => true;

    /// <summary>Whether the attribute is currently offered as a filter for items.</summary>
    public bool UseAsFilter => useAsFilterCondition.Evaluate();

    /// <summary>Whether the attribute's icon is currently shown on the items that have the attribute.</summary>
    public bool UseAsItemIcon => icon is not null && useAsItemIconCondition.Evaluate();

    public override TooltipData GetTooltipData() => overrideProperty?.GetTooltipData() ?? DescribeAllEffects();

    public override void SetupQuery(CMSDataTree root)
    {
        root.Enqueue(this, typeof(BoostableProperty));
        base.SetupQuery(root);
    }
}
