using System.Numerics;

namespace Engine;

/// <summary>A text with a caret and a marked part. It moves inside its parent so that the caret is always seen.</summary>
public sealed class TextEditor : Label
{
    const float CaretWidth = 3, Below = 0.3f, Above = 1.05f;       // a line's reach, in sizes from its baseline

    public TextEditor() => IsRichText = false;

    public Colour SelectionColour { get; set; } = "#F2B54166";

    /// <summary>Where the next letter goes: so many letters stand before it.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of what is marked.</summary>
    public int SelectionAnchor { get; private set; }

    public (int Start, int End) Selection => (Math.Min(Caret, SelectionAnchor), Math.Max(Caret, SelectionAnchor));
    public bool ShowsCaret { get; set { field = value; RequestRedraw(); } }

    public void Select(int from, int to)
    {
        (SelectionAnchor, Caret) = (Math.Clamp(from, 0, Text.Length), Math.Clamp(to, 0, Text.Length));
        if (Parent is UIObject view) KeepIn(new(view.Width, view.Height));
        RequestRedraw();
    }

    /// <summary>The gap between letters that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        var lines = WrappedLayout;
        float x = point.X - Rectangle.X, down = Rectangle.Top - point.Y;
        int line = 0;
        while (line + 1 < lines.Lines.Count && down > lines.Lines[line].Baseline + Below * FontSize) line++;
        return lines.GetIndexAt(line, x);
    }

    /// <summary>The place above or below the caret.</summary>
    public int IndexOnOtherLine(int lines)
    {
        int line = WrappedLayout.GetLineOf(Caret) + lines;
        return line < 0 ? 0 : line >= WrappedLayout.Lines.Count ? Text.Length : WrappedLayout.GetIndexAt(line, WrappedLayout.GetCaretX(Caret));
    }

    protected override float MeasureHeight() => MathF.Max(base.MeasureHeight(), Font.LineHeight * FontSize);

    protected internal override void Draw(UIBatcher painter)
    {
        var (start, end) = Selection;
        for (int line = WrappedLayout.GetLineOf(start); start < end && line <= WrappedLayout.GetLineOf(end); line++)
        {
            float from = line == WrappedLayout.GetLineOf(start) ? WrappedLayout.GetCaretX(start) : 0;
            float to = line == WrappedLayout.GetLineOf(end) ? WrappedLayout.GetCaretX(end) : WrappedLayout.Lines[line].Width;
            painter.DrawSolid(Box(line, from, to - from), SelectionColour);
        }
        base.Draw(painter);
        if (ShowsCaret) painter.DrawSolid(Box(WrappedLayout.GetLineOf(Caret), WrappedLayout.GetCaretX(Caret), CaretWidth), Colour);
    }

    Rectangle Box(int line, float x, float width)
    {
        float baseline = line < WrappedLayout.Lines.Count ? WrappedLayout.Lines[line].Baseline : Font.Ascent * FontSize;
        return new(Rectangle.X + x, Rectangle.Top - baseline - Below * FontSize, width, (Below + Above) * FontSize);
    }

    void KeepIn(Vector2 view)
    {
        int line = WrappedLayout.GetLineOf(Caret);
        float x = WrappedLayout.GetCaretX(Caret), right = MathF.Max(WrappedLayout.Width + CaretWidth - view.X, 0);
        float shift = Keep(-Offset.X, x + CaretWidth - view.X, MathF.Min(x, right));
        float lineHeight = Font.LineHeight * FontSize, down = MathF.Max(WrappedLayout.Height - view.Y, 0);
        float lift = WordWrap ? Keep(Offset.Y, (line + 1) * lineHeight - view.Y, MathF.Min(line * lineHeight, down)) : 0;
        Offset = new(WordWrap ? 0 : -shift, lift);

        // a view may be smaller than the caret, as before its first layout
        static float Keep(float now, float least, float most) => MathF.Min(MathF.Max(now, least), most);
    }
}
