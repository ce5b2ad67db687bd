namespace Game;

/// <summary>Has a setting this value?</summary>
public sealed class SettingValueCondition : Condition
{
    public required SavableSettingEntry _savableSettingEntry;

    protected override IEnumerable<IUpdatable> Sources => [_savableSettingEntry.id.ToChangeSource()];

    protected override bool EvaluateNonNegated(Date date)
    {
        var setting = _savableSettingEntry.id.GetBehavior<BaseSettingBehavior>();
        return setting is not null && setting.IsCurrentValue(_savableSettingEntry.savedValue);
    }
}

/// <summary>Is this setting on?</summary>
public abstract class BoolSettingCondition(SettingID setting) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [setting.ToChangeSource()];

    protected override bool EvaluateNonNegated(Date date) => setting.GetValue(false);
}

/// <summary>Does the player want effects described in words alone?</summary>
public sealed class HideEffectPercentages() : BoolSettingCondition(SettingID.HideEffectPercentages);

/// <summary>Does the player want the interface that was made for small screens?</summary>
public sealed class MobileUICondition() : BoolSettingCondition(SettingID.UpscaleUI);
