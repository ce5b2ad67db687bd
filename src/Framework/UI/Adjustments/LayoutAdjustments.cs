using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An adjustment of the least width that a UI element asks of its layout group.</summary>
public sealed class SetLayoutElementMinWidth() : SetProperty<UIObject, float>(
    static context => context.layoutElement,
    static element => element.MinSize.X,
    static (element, x) => element.MinSize = element.MinSize with { X = x })
{
    public SetLayoutElementMinWidth(float value) : this() => this.value = value;
}

public sealed class SetChildAlignment() : SetProperty<LayoutGroup, Anchors>(
    static context => context.layoutGroup,
    static group => group.Align,
    static (group, value) => group.Align = value)
{
    public SetChildAlignment(Anchors value) : this() => this.value = value;
}

public sealed class SetLayoutGroupPadding() : SetProperty<LayoutGroup, Edges>(
    static context => context.layoutGroup,
    static group => group.Padding,
    static (group, value) => group.Padding = value)
{
    public SetLayoutGroupPadding(Edges value) : this() => this.value = value;
}

/// <summary>An adjustment of the gaps in a row or column. Other layout groups are left alone.</summary>
public sealed class SetLayoutGroupSpacing() : SetProperty<LayoutGroup, float>(
    static context => context.layoutGroup is Row or Column ? context.layoutGroup : null,
    static group => group.Spacing,
    static (group, value) => group.Spacing = value)
{
    public SetLayoutGroupSpacing(float value) : this() => this.value = value;
}

/// <summary>An adjustment of the gaps between the columns and between the rows of a grid.</summary>
public sealed class SetGridLayoutGroupSpacing() : SetProperty<Grid, (float Columns, float? Rows)>(
    static context => context.layoutGroup as Grid,
    static grid => (grid.Spacing, grid.RowSpacing),
    static (grid, value) => (grid.Spacing, grid.RowSpacing) = value)
{
    public SetGridLayoutGroupSpacing(Vector2 value) : this() => this.value = (value.X, value.Y);
}

/// <summary>
/// An adjustment that lays the UI element out at once, so that those after it can rely on its size. It needs a row or
/// column to be named.
/// </summary>
public sealed class UpdateLayoutGroup : IAdjustAction
{
    public LayoutGroup? layoutGroup;

    public UpdateLayoutGroup() { }
    public UpdateLayoutGroup(LayoutGroup layoutGroup) => this.layoutGroup = layoutGroup;

    public bool MayApplyTo(AdjustmentContext context) =>
        layoutGroup is Row or Column && context.rectTransform is not null;

    public void Do(AdjustmentContext context) => context.rectTransform!.LayOut();
    public void Undo(AdjustmentContext context) => context.rectTransform!.LayOut();
}
