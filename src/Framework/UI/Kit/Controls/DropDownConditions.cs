using Engine;

namespace Framework;

/// <summary>A condition that holds while the list of a drop-down is open. It reports no changes.</summary>
public sealed class IsDropDownExpanded : Condition
{
    /// <summary>The name of the drop-down's scene object.</summary>
    public required string dropdown;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => World.Find(dropdown)?.Get<DropDown>()?.IsExpanded == true;
}
