using Engine;

namespace Game;

/// <summary>Which of several toggles must be on.</summary>
public enum CombinationType { And, Or, None }

/// <summary>Follows toggles, from the start and also while its object is switched off.</summary>
public class ToggleListener(params ScriptableToggle[] toggles) : Component
{
    public CombinationType Combination { get; init; }
    public Action<bool>? OnChanged { get; init; }

    public bool IsFullfilled => Combination switch
    {
        CombinationType.And => toggles.All(static toggle => toggle.on),
        CombinationType.Or => toggles.Any(static toggle => toggle.on),
        _ => !toggles.Any(static toggle => toggle.on),
    };

    protected override void OnCreated()
    {
        foreach (var toggle in toggles) toggle.onStateChangedNoParameter += Refresh;
        Refresh();
    }

    protected override void OnDestroyed()
    {
        foreach (var toggle in toggles) toggle.onStateChangedNoParameter -= Refresh;
    }

    protected virtual void AdjustState(bool state) => OnChanged?.Invoke(state);

    void Refresh() => AdjustState(IsFullfilled);
}

/// <summary>Shows an element of the interface while toggles are on, and fades it out with them.</summary>
public sealed class ToggledPanel(params ScriptableToggle[] toggles) : ToggleListener(toggles)
{
    const float FadeDuration = 0.1f;

    Tween? fade;

    protected override void AdjustState(bool state)
    {
        var panel = (UIObject)Object;
        fade?.Stop();
        if (state) panel.Active = true;
        float from = panel.Alpha;
        fade = Tween.Run(panel, FadeDuration, share => panel.Alpha = float.Lerp(from, state ? 1 : 0, share), done: () => panel.Active = state);
        base.AdjustState(state);
    }
}
