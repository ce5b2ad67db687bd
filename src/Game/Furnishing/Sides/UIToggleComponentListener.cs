using Engine;

namespace Game;

/// <summary>
/// Follows a toggle of the UI: calls one of two callbacks when it starts, and whenever the toggle switches.
/// </summary>
public class UIToggleComponentListener(Toggle toggle) : Component
{
    protected readonly Toggle _toggle = toggle;

    public Action? onOn, onOff;

    protected override void OnStarted()
    {
        _toggle.OnChanged += OnValueChanged;
        OnValueChanged(_toggle.IsOn);
    }

    protected override void OnDestroyed() => _toggle.OnChanged -= OnValueChanged;

    protected virtual void OnValueChanged(bool state) => (state ? onOn : onOff)?.Invoke();
}

/// <summary>
/// Shows the inside of the wagon while a toggle is on, and the outside while it is off. The toggle follows when content
/// turns the view.
/// </summary>
public sealed class IndoorOutdoorMaskUIToggleComponent(Toggle toggle) : UIToggleComponentListener(toggle)
{
    protected override void OnStarted()
    {
        base.OnStarted();
        IndoorOutdoorMask.indoorOutdoorMaskChanged += Follow;
    }

    protected override void OnDestroyed()
    {
        IndoorOutdoorMask.indoorOutdoorMaskChanged -= Follow;
        base.OnDestroyed();
    }

    protected override void OnValueChanged(bool state)
    {
        IndoorOutdoorMask.Set(state);
        base.OnValueChanged(state);
    }

    void Follow(bool isIndoor)
    {
        if (_toggle.IsOn == isIndoor) return;

        _toggle.SetValue(isIndoor, notify: false);          // the view is turning already
        base.OnValueChanged(isIndoor);
    }
}
