using Engine;

namespace Game;

/// <summary>
/// A component that fades its UI element in while a condition holds or a toggle is on, and out otherwise. The
/// initial state is applied without a fade.
/// </summary>
public sealed class ConditionalCanvas(Conditional conditional) : GenericConditionListener(conditional)
{
    Tween? fade;

    /// <summary>Duration of the fade-in, in unscaled seconds.</summary>
    public float FadeInTime { get; init; } = 0.25f;

    /// <summary>Duration of the fade-out, in unscaled seconds.</summary>
    public float FadeOutTime { get; init; } = 0.25f;

    protected override void UpdateState(bool state)
    {
        var panel = (UIObject)Object;
        float startAlpha = panel.Alpha;
        float endAlpha = state ? 1 : 0;
        float seconds = state ? FadeInTime : FadeOutTime;
        bool isInitialState = fade is null;

        fade?.Stop();
        if (state) panel.Active = true;
        panel.IsLeaving = !state;
        fade = Tween.Run(
            panel,
            isInitialState ? 0 : seconds,
            progress => panel.Alpha = float.Lerp(startAlpha, endAlpha, progress),
            done: () => panel.Active = state);

        base.UpdateState(state);
    }
}
