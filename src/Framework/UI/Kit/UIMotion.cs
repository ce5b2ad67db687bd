using System.Numerics;
using Engine;

namespace Framework;

/// <summary>The standard tweens of UI elements (unfold, fold away, stamp down, count up) and their durations.</summary>
public static class UIMotion
{
    public const float HoverSeconds = 0.09f, PressSeconds = 0.06f, ReleaseSeconds = 0.14f;
    public const float UnfoldSeconds = 0.26f, FoldSeconds = 0.16f;

    const float StampSeconds = 0.12f, FadeSeconds = 0.12f;
    const float FoldedTiltDegrees = 4;
    const float StampStartScale = 1.6f;

    /// <summary>The reduced motion option: UI elements fade instead of moving and scaling.</summary>
    [field: CarriedOver("the player's choice")]
    public static bool IsReduced { get; set; }

    /// <summary>Activates a UI element and animates it standing up from its lower edge.</summary>
    /// <param name="delay">Seconds before the animation starts.</param>
    public static Tween Unfold(this UIObject element, float delay = 0)
    {
        Tween.FinishAll(element);
        element.Active = true;
        element.LayOut();
        if (IsReduced) return Tween.Run(element, FadeSeconds, progress => element.Alpha = progress, delay: delay);

        var offset = element.Offset;
        return Tween.Run(
            element, UnfoldSeconds, progress => SetUnfolded(element, offset, progress), Easing.OutBack, delay);
    }

    /// <summary>Animates a UI element folding down onto its lower edge, then deactivates it.</summary>
    public static Tween Fold(this UIObject element)
    {
        Tween.FinishAll(element);
        element.IsLeaving = true;
        var offset = element.Offset;
        if (IsReduced) return Tween.Run(element, FadeSeconds, progress => element.Alpha = 1 - progress, done: Finish);

        return Tween.Run(
            element, FoldSeconds, progress => SetUnfolded(element, offset, 1 - progress), Easing.InCubic, done: Finish);

        void Finish()
        {
            element.IsLeaving = false;
            element.Active = false;
            element.Alpha = 1;
            SetUnfolded(element, offset, 1);
        }
    }

    /// <summary>
    /// Activates a UI element and animates it like a rubber stamp: it fades in and shrinks to its size.
    /// </summary>
    public static Tween StampDown(this UIObject element)
    {
        Tween.FinishAll(element);
        element.Active = true;
        return Tween.Run(element, IsReduced ? FadeSeconds : StampSeconds, Update, Easing.InCubic);

        void Update(float progress)
        {
            element.Alpha = progress;
            if (!IsReduced) element.LocalScale = new(float.Lerp(StampStartScale, 1, progress));
        }
    }

    /// <summary>
    /// Poses a UI element between folded flat (0) and upright (1), with its lower edge kept in place.
    /// </summary>
    static void SetUnfolded(UIObject element, Vector2 uprightOffset, float amount)
    {
        element.LocalScale = new(1, amount, 1);
        element.LocalAngles = new(0, 0, FoldedTiltDegrees * (1 - amount));
        element.Offset = uprightOffset - new Vector2(0, element.Height * element.Pivot.Y * (1 - amount));
    }
}
