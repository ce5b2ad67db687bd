using Engine;

namespace Framework;

/// <summary>A condition that holds while the list of a drop-down is open. It reports no changes.</summary>
public sealed class IsDropDownExpanded : Condition
{
    public required SceneReference dropdown;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) =>
        World.Find(dropdown.Name)?.Get<DropDown>()?.IsExpanded == true;
}
