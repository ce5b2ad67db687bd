using System.Numerics;

namespace Engine;

/// <summary>A text with a caret and a marked part. It moves inside its parent so that the caret is always seen.</summary>
public sealed class Writing : Label
{
    const float CaretWidth = 3, Below = 0.3f, Above = 1.05f;       // a line's reach, in sizes from its baseline

    public Writing() => ReadsTags = false;

    public Colour MarkColour { get; set; } = "#F2B54166";

    /// <summary>Where the next letter goes: so many letters stand before it.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of what is marked.</summary>
    public int MarkStart { get; private set; }

    public (int Start, int End) Marked => (Math.Min(Caret, MarkStart), Math.Max(Caret, MarkStart));
    public bool ShowsCaret { get; set { field = value; Redraw(); } }

    public void Mark(int from, int to)
    {
        (MarkStart, Caret) = (Math.Clamp(from, 0, Text.Length), Math.Clamp(to, 0, Text.Length));
        if (Parent is UIObject view) KeepIn(new(view.Width, view.Height));
        Redraw();
    }

    /// <summary>The gap between letters that is nearest to a point.</summary>
    public int PlaceAt(Vector2 point)
    {
        var lines = Lines;
        float x = point.X - Rectangle.X, down = Rectangle.Top - point.Y;
        int line = 0;
        while (line + 1 < lines.Lines.Count && down > lines.Lines[line].Baseline + Below * FontSize) line++;
        return lines.NumberAt(line, x);
    }

    /// <summary>The place above or below the caret.</summary>
    public int PlaceBeside(int lines)
    {
        int line = Lines.LineOf(Caret) + lines;
        return line < 0 ? 0 : line >= Lines.Lines.Count ? Text.Length : Lines.NumberAt(line, Lines.PlaceOf(Caret));
    }

    protected override float MeasureHeight() => MathF.Max(base.MeasureHeight(), Font.LineHeight * FontSize);

    protected internal override void Draw(Painter painter)
    {
        var (start, end) = Marked;
        for (int line = Lines.LineOf(start); start < end && line <= Lines.LineOf(end); line++)
        {
            float from = line == Lines.LineOf(start) ? Lines.PlaceOf(start) : 0;
            float to = line == Lines.LineOf(end) ? Lines.PlaceOf(end) : Lines.Lines[line].Width;
            painter.DrawFlat(Box(line, from, to - from), MarkColour);
        }
        base.Draw(painter);
        if (ShowsCaret) painter.DrawFlat(Box(Lines.LineOf(Caret), Lines.PlaceOf(Caret), CaretWidth), Colour);
    }

    Rectangle Box(int line, float x, float width)
    {
        float baseline = line < Lines.Lines.Count ? Lines.Lines[line].Baseline : Font.Ascent * FontSize;
        return new(Rectangle.X + x, Rectangle.Top - baseline - Below * FontSize, width, (Below + Above) * FontSize);
    }

    void KeepIn(Vector2 view)
    {
        int line = Lines.LineOf(Caret);
        float x = Lines.PlaceOf(Caret), right = MathF.Max(Lines.Width + CaretWidth - view.X, 0);
        float shift = Keep(-Offset.X, x + CaretWidth - view.X, MathF.Min(x, right));
        float lineHeight = Font.LineHeight * FontSize, down = MathF.Max(Lines.Height - view.Y, 0);
        float lift = Wraps ? Keep(Offset.Y, (line + 1) * lineHeight - view.Y, MathF.Min(line * lineHeight, down)) : 0;
        Offset = new(Wraps ? 0 : -shift, lift);

        // a view may be smaller than the caret, as before its first layout
        static float Keep(float now, float least, float most) => MathF.Min(MathF.Max(now, least), most);
    }
}
