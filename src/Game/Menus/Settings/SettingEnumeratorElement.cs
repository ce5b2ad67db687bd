using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows a setting that is one of several named options. The player steps through them, and applies the one that is
/// shown, unless every step applies itself.
/// </summary>
public sealed class SettingEnumeratorElement : SettingElement<ISettingsEnumerator>
{
    /// <summary>Whether the last option is followed by the first.</summary>
    public bool loop;

    /// <summary>Whether every step applies its option at once.</summary>
    public bool autoSubmitOnChange;

    public required ArrowPicker currentValueOutput;

    /// <summary>The button that applies the shown option. It is there while that is not the setting's.</summary>
    public required NavigatableElement comfirmButton;

    public Action? onUserChangedSelectedValue, onUserFailedToChangeSelectedValue;
    public Action? onUserAppliedNewValue, onUserFailedToApplyNewValue;

    /// <summary>Called when the element is enabled, depending on whether there is anything to choose.</summary>
    public Action? onHasOnlyOneOption, onHasMoreThanOneOption;

    string[] _displayableValues = [];
    int _currentIndex;

    /// <summary>Whether the player has stepped to an option and not applied it yet.</summary>
    public bool IsPending { get; private set; }

    /// <summary>Steps to the next option (1) or the previous one (-1).</summary>
    public void Move(int direction)
    {
        if (!TryChangeCurrentIndex(_currentIndex, direction, out _currentIndex))
        {
            onUserFailedToChangeSelectedValue?.Invoke();
            return;
        }

        onUserChangedSelectedValue?.Invoke();
        UpdateTextDisplay();
        if (autoSubmitOnChange) ApplyToSetting();
    }

    /// <summary>Gives the setting the option that is shown.</summary>
    public void ApplyToSetting()
    {
        if (settingBehavior is not { } setting) return;

        if (!IsPending)
        {
            onUserFailedToApplyNewValue?.Invoke();
            return;
        }

        onUserAppliedNewValue?.Invoke();
        ChangeSetting(() => setting.SetCurrent(_currentIndex));
        ShowCurrent();
    }

    /// <summary>Goes back to the setting's option, if the player has not applied another yet.</summary>
    public void Reset() => ShowCurrent();

    protected override void Setup()
    {
        base.Setup();
        comfirmButton.onSubmit.onTriggered = ApplyToSetting;
    }

    protected override void OnEnabled()
    {
        LocalizationManager.onLanguageChanged += OnLanguageChanged;
        settingBehavior?.onEnumeratorChanged += OnEnumeratorChanged;
        OnEnumeratorChanged();
        (_displayableValues.Length < 2 ? onHasOnlyOneOption : onHasMoreThanOneOption)?.Invoke();
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        LocalizationManager.onLanguageChanged -= OnLanguageChanged;
        settingBehavior?.onEnumeratorChanged -= OnEnumeratorChanged;
        base.OnDisabled();
    }

    protected override void OnValueChanged()
    {
        base.OnValueChanged();
        ShowCurrent();
    }

    bool TryChangeCurrentIndex(int current, int direction, out int newIndex)
    {
        newIndex = Mathg.StepIndex(current, direction, _displayableValues.Length, loop);
        return newIndex != current;
    }

    void OnEnumeratorChanged()
    {
        _displayableValues = [.. settingBehavior?.Names ?? []];
        ShowCurrent();
    }

    void OnLanguageChanged()
    {
        _displayableValues = [.. settingBehavior?.Names ?? []];
        UpdateTextDisplay();
    }

    void ShowCurrent()
    {
        _currentIndex = settingBehavior?.GetCurrentIndex() ?? 0;
        UpdateTextDisplay();
    }

    void UpdateTextDisplay()
    {
        bool isInList = _currentIndex >= 0 && _currentIndex < _displayableValues.Length;
        currentValueOutput.Option = Text.Plain(isInList ? _displayableValues[_currentIndex] : "");
        currentValueOutput.SetArrows(
            hasPrevious: TryChangeCurrentIndex(_currentIndex, -1, out _),
            hasNext: TryChangeCurrentIndex(_currentIndex, 1, out _));
        IsPending = settingBehavior is { } setting && _currentIndex != setting.GetCurrentIndex();
        comfirmButton.Object.Active = IsPending;
    }
}
