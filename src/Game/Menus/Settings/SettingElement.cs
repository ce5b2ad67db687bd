using Framework;

namespace Game;

/// <summary>A setting on the settings screen, as its page sees it.</summary>
public interface ISettingElement
{
    bool IsVisible();

    /// <summary>Gives the setting its default value.</summary>
    void ResetThis();
}

/// <summary>
/// Base class of the components that show one setting on the settings screen and let the player change it. An element
/// follows its setting while it is enabled, and shows its object only if the player may see the setting.
/// </summary>
/// <typeparam name="T">What the element needs its setting to be.</typeparam>
public abstract class SettingElement<T> : SetupableBehaviour, ISettingElement where T : class
{
    public required SettingID settingID;

    /// <summary>The button that resets the setting. It shows while the setting differs from its default.</summary>
    public NavigatableElement? resetButton;

    /// <summary>Whether a change is undone unless the player confirms it in time.</summary>
    public bool requireConfirmation;

    /// <summary>Called after the player has changed the setting here.</summary>
    public Action? onUserChangedValue;

    protected T? settingBehavior => field ??= Settings.GetSettingBehavior<T>(settingID);

    protected static SettingsManager Settings => SettingsManager.Instance!;

    public bool IsVisible() => Settings.IsVisible(settingID);

    public void ResetThis()
    {
        if (resetButton is not null) ChangeSetting(() => Settings.TryReset(settingID));
    }

    protected override void Setup()
    {
        SettingsManager.onMaskChanged += OnMaskChanged;
        OnMaskChanged();
        resetButton?.onSubmit.onTriggered = ResetThis;
    }

    protected override void Dispose() => SettingsManager.onMaskChanged -= OnMaskChanged;

    protected override void OnEnabled()
    {
        settingID.Subscribe(OnValueChanged);
        OnValueChanged();
    }

    protected override void OnDisabled() => settingID.Unsubscribe(OnValueChanged);

    /// <summary>Shows the setting's value. Called after every change, and when the element is enabled.</summary>
    protected virtual void OnValueChanged() => resetButton?.Object.Active = Settings.IsSettingChanged(settingID);

    /// <summary>Makes a change of the player's, and asks for its confirmation if the setting needs one.</summary>
    protected void ChangeSetting(Action change)
    {
        var setting = settingID.GetBehavior<BaseSettingBehavior>()!;
        string former = setting.ToSavableString();
        var undo = requireConfirmation ? CreateUndo() : null;
        change();
        if (setting.ToSavableString() == former) return;

        if (undo is not null) SettingConfirmationManager.Instance?.RequestConfirmation(undo);
        onUserChangedValue?.Invoke();
    }

    /// <summary>
    /// Returns an action that brings all settings back to what they are now. One can change others with it: a window
    /// mode, for example, the size.
    /// </summary>
    static Action CreateUndo()
    {
        var former = Settings.behaviors.Values.Select(static setting => (setting, setting.ToSavableString())).ToArray();
        return () =>
        {
            foreach (var (setting, text) in former)
            {
                if (!setting.IsCurrentValue(text)) setting.TryAssignFromString(text);
            }
        };
    }

    void OnMaskChanged() => Object.Active = IsVisible();
}
