using Engine;
using Framework;

namespace Game;

/// <summary>Shows an on/off setting as a toggle.</summary>
public sealed class SettingToggleElement : SettingElement<BaseSettingValue<bool>>
{
    public required Toggle toggle;

    /// <summary>Says in a word whether the setting is on.</summary>
    public required Label stateOutput;

    /// <summary>Whether the player is asked before the setting changes, and with which question.</summary>
    public bool hasConfirmDialogBeforeChange;
    public LocalizedString confirmMessage = "Setting_DefaultConfirmMessage";

    bool hasConfirmed;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        toggle.OnChanged += Call;
    }

    protected override void OnDisabled()
    {
        toggle.OnChanged -= Call;
        base.OnDisabled();
    }

    protected override void OnValueChanged()
    {
        base.OnValueChanged();
        if (settingBehavior is not { } setting) return;

        toggle.SetValue(setting.Value, notify: false);
        stateOutput.Text = Text.Key(setting.Value ? "On" : "Off");
    }

    /// <summary>Changes the setting after the player has flipped the toggle.</summary>
    void Call(bool value)
    {
        if (settingBehavior is not { } setting) return;

        if (hasConfirmDialogBeforeChange && !hasConfirmed)
        {
            toggle.SetValue(setting.Value, notify: false);
            SettingsConfirmBeforeChangeManager.Instance?.RequestConfirmation(() => ChangeTo(value), confirmMessage);
            return;
        }

        ChangeSetting(() => setting.Value = value);
    }

    void ChangeTo(bool value)
    {
        hasConfirmed = true;
        Call(value);
        hasConfirmed = false;
    }
}
