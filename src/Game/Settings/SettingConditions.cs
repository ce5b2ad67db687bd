namespace Game;

/// <summary>Has a setting this value?</summary>
public sealed class SettingValueCondition : Condition
{
    public required SavableSettingEntry _savableSettingEntry;

    public override void Setup(Action changed) => _savableSettingEntry.id.Subscribe(changed);
    public override void Dispose(Action changed) => _savableSettingEntry.id.Unsubscribe(changed);

    protected override bool EvaluateNonNegated(Date date) =>
        _savableSettingEntry.id.GetBehavior<BaseSettingBehavior>()?.IsCurrentValue(_savableSettingEntry.savedValue) == true;
}

/// <summary>Does the player want effects described in words alone?</summary>
public sealed class HideEffectPercentages : Condition
{
    public override void Setup(Action changed) => SettingID.HideEffectPercentages.Subscribe(changed);
    public override void Dispose(Action changed) => SettingID.HideEffectPercentages.Unsubscribe(changed);

    protected override bool EvaluateNonNegated(Date date) => SettingID.HideEffectPercentages.GetValue(false);
}
