using Engine;
using Framework;

namespace Game;

/// <summary>Unfolds the journal's book when it opens, and folds it when it closes.</summary>
/// <param name="canvasGroup">What lies on the paper. It appears once the book is almost open.</param>
public sealed class JournalOpenClosing(UIObject canvasGroup) : Component
{
    const float UnfoldSeconds = 0.25f;
    const float FoldedWidth = 0.45f;            // of the open book
    const float PunchDegrees = 3;
    const int PunchSwings = 10;
    const float FadeDelay = 0.15f, FadeSeconds = 0.1f;

    static readonly Ease scaleAnimationCurve = Easing.OutBack;

    Tween? _inSequence;

    public void Open() => GetSequence().Play();
    public void Close() => GetSequence().PlayBackwards();

    /// <summary>Returns the animation of the opening book, which is created at its first use.</summary>
    Tween GetSequence() => _inSequence ??= new(
        Object,
        new Tween(Object, UnfoldSeconds, Unfold) { Ease = scaleAnimationCurve },
        new Tween(Object, UnfoldSeconds, Turn) { Ease = Easing.Punch(PunchSwings) },
        new Tween(canvasGroup, FadeSeconds, alpha => canvasGroup.Alpha = alpha) { Delay = FadeDelay });

    void Unfold(float progress)
    {
        float width = UIMotion.IsReduced ? 1 : float.Lerp(FoldedWidth, 1, progress);
        Object.LocalScale = new(width, 1, 1);
    }

    void Turn(float swing) => Object.LocalAngles = new(0, 0, UIMotion.IsReduced ? 0 : PunchDegrees * swing);
}
