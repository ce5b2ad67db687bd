using Engine;

namespace Game;

/// <summary>Follows a condition, or a toggle, from the start and also while its object is switched off.</summary>
public class GenericConditionListener(Condition condition) : Component
{
    readonly Conditional conditional = condition;

    public Action<bool>? OnValueChanged { get; init; }

    protected override void OnCreated() => conditional.Setup(UpdateState);
    protected override void OnDestroyed() => conditional.Dispose();

    protected virtual void UpdateState(bool state) => OnValueChanged?.Invoke(state);
}

/// <summary>Switches its object on and off with a condition.</summary>
public sealed class ConditionalObject(Condition condition) : GenericConditionListener(condition)
{
    protected override void UpdateState(bool state)
    {
        Object.Active = state;
        base.UpdateState(state);
    }
}

/// <summary>Shows an element of the interface while a condition holds. At the start it is simply there or not, later it fades.</summary>
public sealed class ConditionalCanvas(Condition condition) : GenericConditionListener(condition)
{
    Tween? fade;

    public float FadeInTime { get; init; } = 0.25f;
    public float FadeOutTime { get; init; } = 0.25f;

    protected override void UpdateState(bool state)
    {
        var panel = (UIObject)Object;
        float from = panel.Alpha, seconds = fade is null ? 0 : state ? FadeInTime : FadeOutTime;
        fade?.Stop();
        if (state) panel.Active = true;
        panel.IsLeaving = !state;
        fade = Tween.Run(panel, seconds, share => panel.Alpha = float.Lerp(from, state ? 1 : 0, share), done: () => panel.Active = state);
        base.UpdateState(state);
    }
}
