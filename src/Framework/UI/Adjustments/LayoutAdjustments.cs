using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An adjustment of the least width that a UI element asks of its layout group.</summary>
public sealed class SetLayoutElementMinWidth(float targetMinWidth) : SetProperty<UIObject, float>(
    static context => context.layoutElement,
    static element => element.MinSize.X,
    static (element, x) => element.MinSize = element.MinSize with { X = x },
    targetMinWidth);

public sealed class SetChildAlignment(Anchors textAnchor) : SetProperty<LayoutGroup, Anchors>(
    static context => context.layoutGroup,
    static group => group.Align,
    static (group, value) => group.Align = value,
    textAnchor);

public sealed class SetLayoutGroupPadding(Edges targetPadding) : SetProperty<LayoutGroup, Edges>(
    static context => context.layoutGroup,
    static group => group.Padding,
    static (group, value) => group.Padding = value,
    targetPadding);

/// <summary>An adjustment of the gaps in a row or column. Other layout groups are left alone.</summary>
public sealed class SetLayoutGroupSpacing(float spacing) : SetProperty<LayoutGroup, float>(
    static context => context.layoutGroup is Row or Column ? context.layoutGroup : null,
    static group => group.Spacing,
    static (group, value) => group.Spacing = value,
    spacing);

/// <summary>An adjustment of the gaps between the columns (x) and the rows (y) of a grid.</summary>
public sealed class SetGridLayoutGroupSpacing(Vector2 spacing) : SetProperty<Grid, (float Columns, float? Rows)>(
    static context => context.layoutGroup as Grid,
    static grid => (grid.Spacing, grid.RowSpacing),
    static (grid, value) => (grid.Spacing, grid.RowSpacing) = value,
    (spacing.X, spacing.Y));

/// <summary>
/// An adjustment that lays the UI element out at once, so that those after it can rely on its size. It needs a row or
/// column to be named.
/// </summary>
public sealed class UpdateLayoutGroup(LayoutGroup layoutGroup) : IAdjustAction
{
    public bool MayApplyTo(AdjustmentContext context) =>
        layoutGroup is Row or Column && context.rectTransform is not null;

    public void Do(AdjustmentContext context) => context.rectTransform!.LayOut();
    public void Undo(AdjustmentContext context) => context.rectTransform!.LayOut();
}
