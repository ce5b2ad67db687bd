using System.Numerics;

namespace Engine;

/// <summary>A layout group that arranges its children in a grid of equal cells.</summary>
public class Grid(string name = "") : LayoutGroup(name)
{
    const float FitTolerance = 0.01f;       // keeps rounding errors from dropping a column that fits exactly

    public Vector2 CellSize { get; set => SetAndMarkLayoutDirty(ref field, value); } = new(100);

    /// <summary>The gap between the grid's rows. Null uses <see cref="LayoutGroup.Spacing"/>, the column gap.</summary>
    public float? RowSpacing { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The fixed number of grid columns, or 0 for as many as fit the width.</summary>
    public int Columns { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The fixed number of grid rows. Above 0 the grid fills column by column, otherwise row by row.</summary>
    public int Rows { get; set => SetAndMarkLayoutDirty(ref field, value); }

    float RowGap => RowSpacing ?? Spacing;

    protected override float MeasureWidth()
    {
        bool hasFixedShape = Rows > 0 || Columns > 0;
        int columns = hasFixedShape ? GetDimensions(float.PositiveInfinity).Columns : CountCells();
        return Padding.TotalSize.X + TotalLength(columns, CellSize.X, Spacing);
    }

    protected override float MeasureHeight() =>
        Padding.TotalSize.Y + TotalLength(GetDimensions(Width).Rows, CellSize.Y, RowGap);

    protected override void ArrangeHorizontally()
    {
        int columns = GetDimensions(Width).Columns;
        float freeWidth = Width - Padding.TotalSize.X - TotalLength(columns, CellSize.X, Spacing);
        float left = Padding.Left + freeWidth * Align.Midpoint.X;

        int index = 0;
        foreach (var child in LayoutChildren())
        {
            int column = Rows > 0 ? index / Rows : index % columns;
            PlaceHorizontally(child, left + column * (CellSize.X + Spacing), CellSize.X);
            index++;
        }
    }

    protected override void ArrangeVertically()
    {
        var (columns, rows) = GetDimensions(Width);
        float freeHeight = Height - Padding.TotalSize.Y - TotalLength(rows, CellSize.Y, RowGap);
        float top = Height - Padding.Top - freeHeight * (1 - Align.Midpoint.Y);

        int index = 0;
        foreach (var child in LayoutChildren())
        {
            int row = Rows > 0 ? index % Rows : index / columns;
            PlaceVertically(child, top - row * (CellSize.Y + RowGap) - CellSize.Y, CellSize.Y);
            index++;
        }
    }

    /// <summary>Returns how many columns and rows the grid has at a given width.</summary>
    (int Columns, int Rows) GetDimensions(float width)
    {
        int cells = Math.Max(CountCells(), 1);
        if (Rows > 0) return ((cells + Rows - 1) / Rows, Math.Min(Rows, cells));

        int columns = Columns > 0 ? Columns : CountColumnsThatFit(width);
        return (columns, (cells + columns - 1) / columns);
    }

    int CountColumnsThatFit(float width) =>
        Math.Max(1, (int)((width - Padding.TotalSize.X + Spacing + FitTolerance) / (CellSize.X + Spacing)));

    int CountCells()
    {
        int cells = 0;
        foreach (var _ in LayoutChildren()) cells++;
        return cells;
    }

    static float TotalLength(int cells, float cellLength, float spacing) => cells * (cellLength + spacing) - spacing;
}
