namespace Engine;

/// <summary>How a picture without slices takes up its rectangle.</summary>
public enum Fit { Inside, Cover, Stretch }

/// <summary>Shows a picture. One with slices is stretched between its corners, any other keeps its proportions.</summary>
public class Image : UIObject
{
    public Image(Picture? picture = null, string name = "") : base(name) => Picture = picture;

    public Picture? Picture { get; set { if (field == value) return; field = value; MarkForLayout(); Redraw(); } }

    /// <summary>Multiplies the picture's own colours.</summary>
    public Colour Colour { get; set { if (field == value) return; field = value; Redraw(); } } = Colour.White;

    public Fit Fit { get; set { field = value; Redraw(); } }

    /// <summary>Enlarges the corners of a picture with slices.</summary>
    public float SliceScale { get; set { field = value; Redraw(); } } = 1;

    protected override float MeasureWidth() => MathF.Max(Picture?.Size.X ?? 0, base.MeasureWidth());
    protected override float MeasureHeight() => MathF.Max(Picture?.Size.Y ?? 0, base.MeasureHeight());

    protected internal override void Draw(Painter painter)
    {
        if (Picture is not null && Colour.A > 0) painter.Draw(Picture, Rectangle, Fit, SliceScale, Colour);
    }
}
