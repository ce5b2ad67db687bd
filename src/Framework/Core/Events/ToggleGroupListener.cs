using Engine;

namespace Framework;

/// <summary>
/// A component that follows a combination of global toggles. It calls one of its two callbacks when it is created and
/// during every switch of any of the toggles, also while its object is inactive.
/// </summary>
public class ToggleGroupListener(ScriptableToggle[] toggles, CombinationType combinationType = CombinationType.And)
    : Component
{
    /// <summary>
    /// Called if the watched toggles meet their all, any or none rule: when this component is created, and
    /// whenever one of the flags switches.
    /// </summary>
    public Action? onOn { get; init; }

    /// <summary>
    /// Called if the watched toggles fail their all, any or none rule: when this component is created, and
    /// whenever one of the flags switches.
    /// </summary>
    public Action? onOff { get; init; }

    /// <summary>Whether the combination of the followed toggles currently holds.</summary>
    public bool IsFullfilled => ScriptableToggle.Combine(toggles, combinationType);

    protected override void OnCreated()
    {
        foreach (var toggle in toggles) toggle.onStateChangedNoParameter += OnToggled;
        OnToggled();
    }

    protected override void OnDestroyed()
    {
        foreach (var toggle in toggles) toggle.onStateChangedNoParameter -= OnToggled;
    }

    /// <summary>Reacts to the combination: when the component is created, and after every switch.</summary>
    protected virtual void AdjustState(bool state) => (state ? onOn : onOff)?.Invoke();

    void OnToggled() => AdjustState(IsFullfilled);
}
