using Engine;

namespace Game;

/// <summary>The picture of a desk that fills the screen behind a book, a newspaper or a form.</summary>
sealed class Desk : Image
{
    public Desk() : base("desk")
    {
        Anchor = Anchors.Fill;
        Fit = Fit.Cover;
        IsHitTarget = false;
    }
}
