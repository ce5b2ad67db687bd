using Engine;

namespace Framework;

/// <summary>The picture of a desk that fills the screen behind a book, a newspaper or a form.</summary>
public sealed class Desk : Image
{
    public Desk() : base("desk")
    {
        Anchor = Anchors.Fill;
        Fit = Fit.Cover;
        IsHitTarget = false;
    }
}
