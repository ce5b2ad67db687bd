namespace Framework;

/// <summary>A condition that holds while a player setting has a given value.</summary>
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

/// <summary>A condition that holds while the player can see and change a setting.</summary>
public sealed class SettingVisibleCondition : Condition
{
    public required SettingID SettingID;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => SettingsManager.onMaskChanged += changed,
            static changed => SettingsManager.onMaskChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => SettingsManager.Instance?.IsVisible(SettingID) == true;
}

/// <summary>Base class of conditions that hold while one on/off player setting is on.</summary>
public abstract class BoolSettingCondition(SettingID setting) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [setting.ToChangeSource()];

    protected override bool EvaluateNonNegated(Date date) => setting.GetValue(false);
}

/// <summary>A condition that holds while the player has chosen to see effects in words, without percentages.</summary>
public sealed class HideEffectPercentages() : BoolSettingCondition(SettingID.HideEffectPercentages);

/// <summary>A condition that holds while the player has chosen the large UI for small screens.</summary>
public sealed class MobileUICondition() : BoolSettingCondition(SettingID.UpscaleUI);
