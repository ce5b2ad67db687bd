using Engine;

namespace Game;

/// <summary>The large picture of an offer that stands on the plank of a purchase window.</summary>
sealed class RevealedPicture : UIObject
{
    const float PictureSize = 420, DropHeight = 260, DropSeconds = 0.35f;

    Tween? drop;

    public RevealedPicture(PurchaseContext context)
    {
        Anchor = Anchors.Bottom;
        Pivot = new(0.5f, 0);
        Size = new(PictureSize, PictureSize);
        Add(new PurchasableItemVisualizationInstance(context.instance.GetVisualization().visual));
    }

    /// <summary>Lets the picture fall onto the plank.</summary>
    public void DropIn(Action landed) => drop = Tween.Run(
        this, DropSeconds, fall => Offset = new(0, DropHeight * (1 - fall)), Easing.OutBounce, done: landed);

    public void SkipToEnd() => drop?.Finish();
}
