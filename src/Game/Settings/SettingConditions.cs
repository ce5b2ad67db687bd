namespace Game;

/// <summary>Has a setting this value?</summary>
public sealed class SettingValueCondition : Condition
{
    public required SavableSettingEntry _savableSettingEntry;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => _savableSettingEntry.id.Subscribe(changed),
            changed => _savableSettingEntry.id.Unsubscribe(changed)),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        _savableSettingEntry.id.GetBehavior<BaseSettingBehavior>()?.IsCurrentValue(_savableSettingEntry.savedValue) == true;
}

/// <summary>Is this setting on?</summary>
public abstract class BoolSettingCondition(SettingID setting) : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => setting.Subscribe(changed),
            changed => setting.Unsubscribe(changed)),
    ];

    protected override bool EvaluateNonNegated(Date date) => setting.GetValue(false);
}

/// <summary>Does the player want effects described in words alone?</summary>
public sealed class HideEffectPercentages() : BoolSettingCondition(SettingID.HideEffectPercentages);

/// <summary>Does the player want the interface that was made for small screens?</summary>
public sealed class MobileUICondition() : BoolSettingCondition(SettingID.UpscaleUI);
