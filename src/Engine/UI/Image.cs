using System.Numerics;

namespace Engine;

/// <summary>How a picture without nine-slice borders is scaled to its rectangle.</summary>
public enum Fit { Inside, Cover, Stretch, Tile }

/// <summary>The direction in which a partly filled image grows. Clockwise is a radial fill from the top.</summary>
public enum FillDirection { Right, Left, Up, Down, Clockwise }

/// <summary>
/// A UI element that shows a vector picture: nine-sliced if the picture has slice borders, otherwise scaled as
/// <see cref="Fit"/> says.
/// </summary>
public class Image : UIObject
{
    public Image(Picture? picture = null, string name = "") : base(name)
    {
        Picture = picture;
        IsHitTarget = true;
    }

    public Picture? Picture
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MarkLayoutDirty();
            RequestRedraw();
        }
    }

    /// <summary>The tint that the picture's colours are multiplied by.</summary>
    public Colour Colour { get; set => RedrawIfChanged(ref field, value); } = Colour.White;

    public Fit Fit { get; set => SetAndRedraw(ref field, value); }

    /// <summary>The factor by which the borders of a nine-sliced picture are scaled.</summary>
    public float SliceScale { get; set => SetAndRedraw(ref field, value); } = 1;

    /// <summary>The fraction of the picture that is shown, from 0 to 1, as in a progress bar.</summary>
    public float FillAmount { get; set => RedrawIfChanged(ref field, value); } = 1;

    public FillDirection FillDirection { get; set => SetAndRedraw(ref field, value); }

    /// <summary>The minimum alpha that a pixel of the picture needs to be hit by the pointer.</summary>
    public float HitAlphaThreshold { get; set; }

    protected override float MeasureWidth() => MathF.Max(Picture?.MinSize.X ?? 0, base.MeasureWidth());
    protected override float MeasureHeight() => MathF.Max(Picture?.MinSize.Y ?? 0, base.MeasureHeight());

    protected internal override void Draw(UIBatcher batcher)
    {
        if (Picture is null || Colour.A <= 0 || FillAmount <= 0) return;
        batcher.Draw(Picture, Rectangle, Colour, Fit, SliceScale, FillAmount, FillDirection);
    }

    protected internal override void DrawAllStates(UIBatcher batcher)
    {
        if (Picture is not null) batcher.Draw(Picture, Rectangle, Colour, Fit, SliceScale);
    }

    internal override bool IsHitAt(Vector2 point)
    {
        if (!base.IsHitAt(point)) return false;
        if (HitAlphaThreshold <= 0 || Picture is null) return true;

        var normalized = Rectangle.ToNormalized(CanvasToLocal(point));
        return Picture.AlphaAt(normalized) >= HitAlphaThreshold;
    }
}
