using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A component that slides a panel in while a global toggle is on and a condition holds, and out of sight otherwise.
/// </summary>
public sealed class BookletVerticalAdjuster(ScriptableToggle toggle) : SetupableBehaviour
{
    const float FadeInSeconds = 0.25f, FadeOutSeconds = 0.2f;

    /// <summary>The panel that moves.</summary>
    public required UIObject bookletRectTransform;

    /// <summary>Siblings of the panel that mark where it rests.</summary>
    public required UIObject closedPosition, openPosition;

    /// <summary>The element that fades in and out with the panel, which may be the panel itself.</summary>
    public required UIObject canvasGroup;

    /// <summary>The speed of the panel, in units per second.</summary>
    public float movementSpeed = 1600;

    public Ease movementCurve = Easing.OutCubic;

    /// <summary>A condition without which the panel stays closed.</summary>
    public Conditional andCondition = new();

    public Action? onOn, onOff;

    Tween? _transition;

    protected override void Setup()
    {
        andCondition.Setup(InvokeUpdate);
        toggle.OnStateChanged += InvokeUpdate;
    }

    protected override void Dispose()
    {
        andCondition.Dispose();
        toggle.OnStateChanged -= InvokeUpdate;
    }

    void InvokeUpdate(bool state) => AdjustState(toggle.on && andCondition.Evaluate());

    void AdjustState(bool isOpen)
    {
        if (isOpen) Open();
        else Close();
        (isOpen ? onOn : onOff)?.Invoke();
    }

    void Open()
    {
        if (!Object.Active)
        {
            Object.Active = true;
            bookletRectTransform.LocalPosition = closedPosition.LocalPosition;
        }

        MoveTo(openPosition);
        if (canvasGroup is { Alpha: 1, Active: true, IsLeavingSelf: false }) return;
        canvasGroup.FadeIn(FadeInSeconds);
    }

    void Close() => MoveTo(closedPosition, () => _transition = canvasGroup.FadeOut(FadeOutSeconds));

    /// <summary>Slides the panel from where it is to a marker.</summary>
    void MoveTo(UIObject target, Action? onComplete = null)
    {
        _transition?.Stop();
        var start = bookletRectTransform.LocalPosition;
        float seconds = UIMotion.IsReduced ? 0 : Vector3.Distance(start, target.LocalPosition) / movementSpeed;
        _transition = new Tween(bookletRectTransform, seconds, Slide) { Ease = movementCurve, OnDone = onComplete };
        _transition.Play();

        void Slide(float progress)
        {
            var position = Vector3.Lerp(start, target.LocalPosition, progress);
            bookletRectTransform.LocalPosition = new(MathF.Round(position.X), MathF.Round(position.Y), position.Z);
        }
    }
}
