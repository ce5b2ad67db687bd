using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The speech bubble of a character in the world. It opens above the head, or below it where the HUD or a sale's
/// bubble is in the way, and never leaves the area inside the HUD.
/// </summary>
public sealed class SpeechBubbleDisplay : LocalBubbleDisplay
{
    const float HatClearance = 18;              // from the top of the head up to the tip of the tail
    const float ChinClearance = 76;             // from the top of the head down to the tip of the tail

    // The directions from the speaker in which the card may lie, best first.
    static readonly Vector2[] sides = [new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];

    readonly UIObject holder = new() { Size = default };
    Vector2 side;

    public SpeechBubbleDisplay() : base("speech bubble")
    {
        Size = default;
        text = Card.Label;
        Add(holder).Add(Card);
    }

    public SpeechCard Card { get; } = new();

    public override void Show(Text content, bool skipReveal = false)
    {
        base.Show(content, skipReveal);
        Card.LayOut();
        side = sides[0];
        OnPositioned();
    }

    protected override void OnShow()
    {
        UISounds.Play("sound_BubblePop");
        Card.Unfold();
    }

    protected override void AnimateHiding(Action done)
    {
        Card.Fold();
        Tween.Run(this, UIMotion.FoldSeconds, static _ => { }, done: done);
    }

    protected override void OnPositioned()
    {
        // The card keeps its side for as long as it can, so that it does not flit about.
        for (int i = 0; i < sides.Length && !IsFree(GetRectangle(side)); i++)
        {
            if (IsFree(GetRectangle(sides[i]))) side = sides[i];
        }

        var rectangle = GetRectangle(side);
        holder.Offset = CanvasToLocal(rectangle.Centre + LocationUIManager.GetPushOffHud(rectangle, Canvas!));
        Card.Mirror(side);
    }

    /// <summary>Returns where the card would lie on the canvas, on one side of the speaker.</summary>
    Rectangle GetRectangle(Vector2 direction)
    {
        var size = new Vector2(Card.Width, Card.Height);
        var tip = new Vector2(0, direction.Y > 0 ? HatClearance : -ChinClearance);
        var centre = tip + direction * (size / 2 + SpeechCard.TailTip * new Vector2(-1, 1));
        return Rectangle.FromCorners(LocalToCanvas(centre - size / 2), LocalToCanvas(centre + size / 2));
    }

    bool IsFree(Rectangle rectangle) =>
        LocationUIManager.GetPushOffHud(rectangle, Canvas!) == default && !SaleBubbleLayer.Overlaps(rectangle);
}
