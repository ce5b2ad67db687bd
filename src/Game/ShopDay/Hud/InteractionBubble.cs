using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The bubble over an object that can be tapped, with an icon of what happens then. It never leaves the area inside the
/// HUD.
/// </summary>
sealed class InteractionBubble : LocalBubbleDisplay
{
    const float Diameter = 92, Clearance = 12;

    static readonly Vector2 atRest = new(0, Diameter / 2 + Clearance);

    readonly UIObject roundel;

    public InteractionBubble() : base("interaction bubble")
    {
        Size = default;
        IsHitTarget = false;
        image = new Image("icons/hand") { Size = new(54, 54), Offset = new(0, 2), IsHitTarget = false };
        roundel = Add(new Image("kit/roundel")
        {
            Size = new(Diameter), Offset = atRest, IsHitTarget = false, Children = [image],
        });
    }

    protected override void OnShow() => roundel.FadeIn(UIMotion.UnfoldSeconds);

    protected override void OnPositioned()
    {
        var radius = new Vector2(Diameter / 2);
        var rectangle = Rectangle.FromCorners(LocalToCanvas(atRest - radius), LocalToCanvas(atRest + radius));
        roundel.Offset = CanvasToLocal(rectangle.Centre + LocationUIManager.GetPushOffHud(rectangle, Canvas!));
    }

    protected override void AnimateHiding(Action done)
    {
        roundel.FadeOut(UIMotion.FoldSeconds);
        Tween.Run(this, UIMotion.FoldSeconds, static _ => { }, done: done);
    }
}
