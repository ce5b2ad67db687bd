using System.Numerics;

namespace Engine;

/// <summary>
/// Children in cells of one size. With <see cref="Rows"/> they fill column after column, otherwise row after row, and
/// without <see cref="Columns"/> as many to a row as there is room for.
/// </summary>
public class Grid(string name = "") : LayoutGroup(name)
{
    public Vector2 CellSize { get; set { field = value; MarkLayoutDirty(); } } = new(100);

    /// <summary>Between rows; <see cref="LayoutGroup.Spacing"/> is between columns, and between rows as well unless this is set.</summary>
    public float? RowSpacing { get; set { field = value; MarkLayoutDirty(); } }

    public int Columns { get; set { field = value; MarkLayoutDirty(); } }
    public int Rows { get; set { field = value; MarkLayoutDirty(); } }

    protected override float MeasureWidth() => Padding.TotalSize.X + Length(Rows > 0 || Columns > 0 ? Count(float.PositiveInfinity).X : Cells(), CellSize.X, Spacing);

    protected override float MeasureHeight() => Padding.TotalSize.Y + Length(Count(Width).Y, CellSize.Y, Gap);

    protected override void ArrangeHorizontally()
    {
        int columns = Count(Width).X, index = 0;
        float left = Padding.Left + (Width - Padding.TotalSize.X - Length(columns, CellSize.X, Spacing)) * Align.Midpoint.X;
        foreach (var child in LayoutChildren())
        {
            int column = Rows > 0 ? index / Rows : index % columns;
            PlaceHorizontally(child, left + column * (CellSize.X + Spacing), CellSize.X);
            index++;
        }
    }

    protected override void ArrangeVertically()
    {
        var (columns, rows) = Count(Width);
        int index = 0;
        float top = Height - Padding.Top - (Height - Padding.TotalSize.Y - Length(rows, CellSize.Y, Gap)) * (1 - Align.Midpoint.Y);
        foreach (var child in LayoutChildren())
        {
            int row = Rows > 0 ? index % Rows : index / columns;
            PlaceVertically(child, top - row * (CellSize.Y + Gap) - CellSize.Y, CellSize.Y);
            index++;
        }
    }

    float Gap => RowSpacing ?? Spacing;

    /// <summary>Columns and rows that are filled at a width.</summary>
    (int X, int Y) Count(float width)
    {
        int cells = Math.Max(Cells(), 1);
        if (Rows > 0) return ((cells + Rows - 1) / Rows, Math.Min(Rows, cells));
        int columns = Columns > 0 ? Columns : Math.Max(1, (int)((width - Padding.TotalSize.X + Spacing + 0.01f) / (CellSize.X + Spacing)));
        return (columns, (cells + columns - 1) / columns);
    }

    int Cells()
    {
        int cells = 0;
        foreach (var _ in LayoutChildren()) cells++;
        return cells;
    }

    static float Length(int cells, float size, float spacing) => cells * (size + spacing) - spacing;
}
