using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A component that changes how a grid is laid out, and hides the change behind a short fade. All its animations end
/// with it.
/// </summary>
public sealed class DynamicGrid(Grid _gridLayoutGroup) : Component
{
    static readonly Vector2 headerStart = new(100, 0);

    /// <summary>The elements that fade in with the grid. The header also slides in from the right.</summary>
    public UIObject? _headerGroup, _scrollbarGroup;

    public float transitionTime = 0.2f;
    public Action? onTransition;

    Vector2 startPos;
    bool isFirstCall = true;

    /// <summary>Lays the grid out like another one. All but the first time, it fades in anew.</summary>
    public void TransitionTo(Grid group)
    {
        if (!isFirstCall) FadeIn();
        isFirstCall = false;

        _gridLayoutGroup.CellSize = group.CellSize;
        _gridLayoutGroup.Spacing = group.Spacing;
        _gridLayoutGroup.RowSpacing = group.RowSpacing;
        _gridLayoutGroup.Rows = group.Rows;
        _gridLayoutGroup.Columns = group.Columns;
        _gridLayoutGroup.Padding = _gridLayoutGroup.Padding with { Left = group.Padding.Left };
        onTransition?.Invoke();
    }

    /// <summary>Changes the grid's layout gradually.</summary>
    /// <param name="spacing">The gaps between columns (x) and rows (y).</param>
    public Tween TransitionTo(int rows, Vector2 cellSize, Vector2 spacing, int paddingLeft, float duration)
    {
        var grid = _gridLayoutGroup;
        var (startRows, startCellSize, startPadding) = (grid.Rows, grid.CellSize, grid.Padding);
        var startSpacing = new Vector2(grid.Spacing, grid.RowSpacing ?? grid.Spacing);
        return Tween.Run(this, duration, Apply);

        void Apply(float progress)
        {
            var gaps = Vector2.Lerp(startSpacing, spacing, progress);
            grid.CellSize = Vector2.Lerp(startCellSize, cellSize, progress);
            grid.Spacing = gaps.X;
            grid.RowSpacing = gaps.Y;
            grid.Rows = (int)MathF.Round(float.Lerp(startRows, rows, progress));
            grid.Padding = startPadding with
            {
                Left = MathF.Round(float.Lerp(startPadding.Left, paddingLeft, progress)),
            };
        }
    }

    /// <summary>Fades the grid in, with its header and its scrollbar.</summary>
    public void FadeIn()
    {
        foreach (var part in (UIObject?[])[_gridLayoutGroup, _headerGroup, _scrollbarGroup])
        {
            if (part is not null) Tween.Run(this, transitionTime, progress => part.Alpha = progress);
        }

        if (_headerGroup is null || UIMotion.IsReduced) return;
        Tween.Run(
            this, transitionTime, progress => _headerGroup.Offset = Vector2.Lerp(headerStart, startPos, progress));
    }

    protected override void OnCreated() => startPos = _headerGroup?.Offset ?? default;
}
