using System.Numerics;


namespace Engine;

/// <summary>Shows a text with tags.</summary>
public class Label(string text = "", string name = "") : UIObject(name)
{
    static readonly Lazy<FontFace> body = new(() =>
        new(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-Medium.ttf"), Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-Bold.ttf")));

    TextLayout? layout;

    public string Text { get; set { field = value; Reshape(); } } = text;
    public float FontSize { get; set { field = value; Reshape(); } } = 28;
    public Colour Colour { get; set { field = value; Reshape(); } } = Colour.White;

    /// <summary>Where the text stands in the rectangle.</summary>
    public Anchors Align { get; set { field = value; Redraw(); } } = Anchors.TopLeft;

    protected override float MeasureWidth() => MathF.Ceiling(Shape(float.PositiveInfinity).Width);
    protected override float MeasureHeight() => Shape(Width).Height;

    protected internal override void Draw(Painter painter)
    {
        var shaped = Shape(Width);
        var rectangle = Rectangle;
        var room = rectangle.Size - new Vector2(shaped.Width, shaped.Height);
        var origin = painter.Snap(rectangle.Corner + new Vector2(room.X * Align.Middle.X, rectangle.Height - room.Y * (1 - Align.Middle.Y)));
        foreach (var placed in shaped.Symbols) painter.DrawLetter(body.Value, placed, origin);
    }

    void Reshape()
    {
        layout = null;
        MarkForLayout();
        Redraw();
    }

    TextLayout Shape(float width)
    {
        if (layout is { } known && (known.Room == width || known.Room > width && known.Width <= width)) return known;
        return layout = new(RichText.Parse(Text, Colour), body.Value, FontSize, width);
    }
}
