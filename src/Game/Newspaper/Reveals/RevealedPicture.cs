using Engine;
using Framework;

namespace Game;

/// <summary>The large picture of an offer that stands on the plank of a purchase window.</summary>
sealed class RevealedPicture : UIObject
{
    const float PictureSize = 420, DropHeight = 260, DropSeconds = 0.35f;
    const float RoundelMargin = 60, IconMargin = 200;

    Tween? drop;

    public RevealedPicture(PurchasableObjectInstance offer)
    {
        Anchor = Anchors.Bottom;
        Pivot = new(0.5f, 0);
        Size = new(PictureSize, PictureSize);

        var template = offer.GetVisualization().visual;
        if (template.model is { } model) template = template with { picture = ModelThumbnails.GetStanding(model) };
        var visual = new PurchasableItemVisualizationInstance(template);

        // An icon is too simple to stand alone at this size.
        if (visual.Picture is not RenderedPicture)
        {
            Add(new Image("kit/dot") { Anchor = Anchors.Fill, Size = new(-RoundelMargin), Colour = UIColours.Cream });
            visual.Size = new(-IconMargin);
        }

        Add(visual);
    }

    /// <summary>Lets the picture fall onto the plank.</summary>
    public void DropIn(Action landed)
    {
        drop = Tween.Run(this, DropSeconds, Fall, Easing.OutBounce, done: Land);

        void Fall(float progress) => Offset = new(0, DropHeight * (1 - progress));

        void Land()
        {
            UISounds.Play("sound_Delivered");
            landed();
        }
    }

    public void SkipToEnd() => drop?.Finish();
}
