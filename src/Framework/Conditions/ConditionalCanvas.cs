using Engine;

namespace Framework;

/// <summary>
/// A component that fades its UI element in while a condition holds or a toggle is on, and out otherwise. The
/// initial state is applied without a fade.
/// </summary>
[AttachesTo(typeof(UIObject))]
public sealed class ConditionalCanvas : GenericConditionListener, IContentComponent
{
    Tween? fade;
    bool blocksPointer;             // while it is shown

    public ConditionalCanvas() : this(new()) { }

    public ConditionalCanvas(Conditional conditional) : base(conditional) => controlSelf = true;

    /// <summary>Duration of the fade-in, in unscaled seconds.</summary>
    public float fadeInTime { get; init; } = 0.25f;

    /// <summary>Duration of the fade-out, in unscaled seconds.</summary>
    public float fadeOutTime { get; init; } = 0.25f;

    /// <summary>Whether the UI element is inactive once it has faded out, and not just invisible.</summary>
    public bool disableSelf { get; init; } = true;

    protected override void Show(bool isShown)
    {
        var panel = (UIObject)Object;
        float startAlpha = panel.Alpha;
        float endAlpha = isShown ? 1 : 0;
        float seconds = isShown ? fadeInTime : fadeOutTime;
        bool isInitialState = fade is null;

        fade?.Stop();
        if (isInitialState) blocksPointer = panel.BlocksPointer;
        if (isShown)
        {
            panel.Active = true;
            panel.BlocksPointer = blocksPointer;
        }

        panel.IsLeaving = !isShown;
        fade = Tween.Run(
            panel,
            isInitialState ? 0 : seconds,
            progress => panel.Alpha = float.Lerp(startAlpha, endAlpha, progress),
            done: isShown ? null : Hide);
    }

    void Hide()
    {
        if (disableSelf) Object.Active = false;
        else ((UIObject)Object).BlocksPointer = false;
    }
}
