using Engine;

namespace Framework;

/// <summary>Shows a global toggle as a control that the player can flip.</summary>
public sealed class SelectableToggle : Component, ISubmitHandler, IContentComponent
{
    public required ScriptableToggle toggle;

    /// <summary>Called with the global toggle's state when this component is enabled, and after every change.</summary>
    public Action<bool>? onValueChanged;

    public bool IsOn { get; private set; }

    public void OnSubmit() => Toggle();
    public void Toggle() => toggle.ToggleState();

    /// <summary>Switches the global toggle, which may refuse.</summary>
    public void SetValue(bool isOn)
    {
        if (IsOn == isOn) return;

        IsOn = isOn;
        toggle.SetState(isOn);
        onValueChanged?.Invoke(toggle.on);
    }

    protected override void OnEnabled()
    {
        IsOn = toggle.on;
        toggle.OnStateChanged += SetValue;
        onValueChanged?.Invoke(toggle.on);
    }

    protected override void OnDisabled() => toggle.OnStateChanged -= SetValue;
}
