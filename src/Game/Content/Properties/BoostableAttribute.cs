using Engine;

namespace Game;

/// <summary>
/// A trait of things, such as "wooden". Its value multiplies whatever the thing does, and can be boosted itself; the player
/// can look for things by it.
/// </summary>
public sealed class BoostableAttribute : BoostableProperty
{
    public bool hide = true;                                // keeps the name out of the descriptions of things
    public Picture? icon;
    public Conditional useAsFilterCondition = (Condition)false, useAsItemIconCondition = (Condition)false;
    [NoCycles] public BoostableProperty? overrideProperty;  // whose tooltip is shown instead

    public BoostableAttribute() => valueGetter = new MultiplierValue();

    public override bool IgnoreAttributes => true;
    public bool UseAsFilter => useAsFilterCondition.Evaluate();
    public bool UseAsItemIcon => icon is not null && useAsItemIconCondition.Evaluate();

    public override TooltipData GetTooltipData() => overrideProperty?.GetTooltipData() ?? DescribeAllEffects();

    public override void SetupQuery(CMSDataTree root)
    {
        root.Enqueue(this, typeof(BoostableProperty));
        base.SetupQuery(root);
    }
}
