using System.Numerics;

namespace Engine;

/// <summary>
/// The text editor inside a text field: a label with a caret and a selection, which scrolls within its parent to keep
/// the caret visible.
/// </summary>
public sealed class TextEditor : Label
{
    const float CaretWidth = 3;

    // How far caret and selection reach from the baseline, in multiples of the font size.
    const float BelowBaseline = 0.3f, AboveBaseline = 1.05f;

    /// <summary>The string being edited. It is shown verbatim, so that caret positions are indices into it.</summary>
    public string Value
    {
        get;
        set
        {
            field = value;
            Text = Text.Verbatim(value);
        }
    } = "";

    public Colour SelectionColour { get; set; } = "#F2B54166";

    /// <summary>The position of the caret, as the number of characters before it.</summary>
    public int Caret { get; private set; }

    /// <summary>The character index at which the selection began. The caret is the selection's other end.</summary>
    public int SelectionAnchor { get; private set; }

    /// <summary>The selected range of characters; the end is exclusive.</summary>
    public (int Start, int End) Selection => (Math.Min(Caret, SelectionAnchor), Math.Max(Caret, SelectionAnchor));

    public bool ShowsCaret { get; set => SetAndRedraw(ref field, value); }

    /// <summary>Selects the text between two character indices and scrolls the caret into view.</summary>
    public void Select(int anchor, int caret)
    {
        SelectionAnchor = Math.Clamp(anchor, 0, Value.Length);
        Caret = Math.Clamp(caret, 0, Value.Length);
        if (Parent is UIObject viewport) ScrollCaretIntoView(new(viewport.Width, viewport.Height));
        RequestRedraw();
    }

    /// <summary>Moves the caret to a character index and clears the selection.</summary>
    public void SetCaret(int index) => Select(index, index);

    /// <summary>Returns the caret index nearest to a point given in the editor's local units.</summary>
    public int IndexAt(Vector2 point)
    {
        var layout = WrappedLayout;
        float x = point.X - Rectangle.X;
        float fromTop = Rectangle.Top - point.Y;

        int line = 0;
        while (line + 1 < layout.Lines.Count && fromTop > layout.Lines[line].Baseline + BelowBaseline * FontSize)
            line++;
        return layout.GetIndexAt(line, x);
    }

    /// <summary>Returns the index that the caret would have after moving some lines down (up, if negative).</summary>
    public int IndexOnOtherLine(int lineOffset)
    {
        var layout = WrappedLayout;
        int line = layout.GetLineOf(Caret) + lineOffset;
        if (line < 0) return 0;
        if (line >= layout.Lines.Count) return Value.Length;
        return layout.GetIndexAt(line, layout.GetCaretX(Caret));
    }

    protected override float MeasureHeight() => MathF.Max(base.MeasureHeight(), Font.LineHeight * FontSize);

    protected internal override void Draw(UIBatcher batcher)
    {
        DrawSelection(batcher);
        base.Draw(batcher);
        if (ShowsCaret) DrawCaret(batcher);
    }

    void DrawSelection(UIBatcher batcher)
    {
        var (start, end) = Selection;
        if (start == end) return;

        var layout = WrappedLayout;
        int firstLine = layout.GetLineOf(start);
        int lastLine = layout.GetLineOf(end);
        for (int line = firstLine; line <= lastLine; line++)
        {
            float left = line == firstLine ? layout.GetCaretX(start) : 0;
            float right = line == lastLine ? layout.GetCaretX(end) : layout.Lines[line].Width;
            batcher.DrawSolid(RectangleOnLine(line, left, right - left), SelectionColour);
        }
    }

    void DrawCaret(UIBatcher batcher)
    {
        var layout = WrappedLayout;
        batcher.DrawSolid(RectangleOnLine(layout.GetLineOf(Caret), layout.GetCaretX(Caret), CaretWidth), Colour);
    }

    Rectangle RectangleOnLine(int line, float x, float width)
    {
        var lines = WrappedLayout.Lines;
        float baseline = line < lines.Count ? lines[line].Baseline : Font.Ascent * FontSize;
        float bottom = Rectangle.Top - baseline - BelowBaseline * FontSize;
        return new(Rectangle.X + x, bottom, width, (BelowBaseline + AboveBaseline) * FontSize);
    }

    /// <summary>Scrolls wrapped text vertically, or a single line horizontally, until the caret is visible.</summary>
    void ScrollCaretIntoView(Vector2 viewportSize)
    {
        var layout = WrappedLayout;
        if (WordWrap)
        {
            int line = layout.GetLineOf(Caret);
            float lineHeight = Font.LineHeight * FontSize;
            float overflow = MathF.Max(layout.Height - viewportSize.Y, 0);
            float minScroll = (line + 1) * lineHeight - viewportSize.Y;
            Offset = new(0, Limit(Offset.Y, minScroll, MathF.Min(line * lineHeight, overflow)));
        }
        else
        {
            float caretX = layout.GetCaretX(Caret);
            float overflow = MathF.Max(layout.Width + CaretWidth - viewportSize.X, 0);
            float minScroll = caretX + CaretWidth - viewportSize.X;
            Offset = new(-Limit(-Offset.X, minScroll, MathF.Min(caretX, overflow)), 0);
        }

        // Math.Clamp would throw when the viewport is smaller than the caret, as it is before its first layout.
        static float Limit(float value, float min, float max) => MathF.Min(MathF.Max(value, min), max);
    }
}
