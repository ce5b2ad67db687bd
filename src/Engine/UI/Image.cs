using System.Numerics;

namespace Engine;

/// <summary>How a picture without slices takes up its rectangle.</summary>
public enum Fit { Inside, Cover, Stretch, Tile }

/// <summary>The way in which a picture that is not wholly shown grows; clockwise starts at the top.</summary>
public enum FillDirection { Right, Left, Up, Down, Clockwise }

/// <summary>Shows a picture. One with slices is stretched between its corners, any other keeps its proportions.</summary>
public class Image : UIObject
{
    public Image(Picture? picture = null, string name = "") : base(name) => (Picture, IsHitTarget) = (picture, true);

    public Picture? Picture { get; set { if (field == value) return; field = value; MarkLayoutDirty(); RequestRedraw(); } }

    /// <summary>Multiplies the picture's own colours.</summary>
    public Colour Colour { get; set { if (field == value) return; field = value; RequestRedraw(); } } = Colour.White;

    public Fit Fit { get; set { field = value; RequestRedraw(); } }

    /// <summary>Enlarges the corners of a picture with slices.</summary>
    public float SliceScale { get; set { field = value; RequestRedraw(); } } = 1;

    /// <summary>The share of the picture that is shown.</summary>
    public float FillAmount { get; set { if (field == value) return; field = value; RequestRedraw(); } } = 1;
    public FillDirection FillDirection { get; set { field = value; RequestRedraw(); } }

    /// <summary>Parts of the picture that are less opaque than this let the pointer through.</summary>
    public float HitAlphaThreshold { get; set; }

    protected override float MeasureWidth() => MathF.Max(Picture?.MinSize.X ?? 0, base.MeasureWidth());
    protected override float MeasureHeight() => MathF.Max(Picture?.MinSize.Y ?? 0, base.MeasureHeight());

    protected internal override void Draw(UIBatcher painter)
    {
        if (Picture is null || Colour.A <= 0 || FillAmount <= 0) return;
        painter.Draw(Picture, Rectangle, Colour, Fit, SliceScale, FillAmount, FillDirection);
    }

    protected internal override void DrawAllStates(UIBatcher painter)
    {
        if (Picture is not null) painter.Draw(Picture, Rectangle, Colour, Fit, SliceScale);
    }

    internal override bool IsHitAt(Vector2 point)
    {
        if (!base.IsHitAt(point)) return false;
        return HitAlphaThreshold <= 0 || Picture is null || Picture.AlphaAt((CanvasToLocal(point) - Rectangle.BottomLeft) / Rectangle.Size) >= HitAlphaThreshold;
    }
}
