using Engine;

namespace Framework;

/// <summary>
/// Base class of the effects that change a player setting, and can change it back when they are stopped.
/// </summary>
public abstract class SettingEffect<T> : Effect, IStoppableEffect where T : struct
{
    public required SettingID setting;
    public T targetValue;
    public SettingsChangeResetBehavior behaviorOnStop;

    BaseSettingValue<T>? Behavior => setting.GetBehavior<BaseSettingValue<T>>();

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (behaviorOnStop == SettingsChangeResetBehavior.ResetToTemplate) SettingsManager.Instance?.TryReset(setting);
        Behavior?.EndOverride(this);
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (Behavior is not { HasValue: true } behavior) Log.Warning($"Unable to set setting {setting}");
        else if (behaviorOnStop == SettingsChangeResetBehavior.DontResetOnStop) behavior.Value = targetValue;
        else behavior.Override(this, targetValue);
    }
}

/// <summary>What happens to a setting when the effect that changed it is stopped.</summary>
public enum SettingsChangeResetBehavior
{
    DontResetOnStop,

    /// <summary>The setting goes back to its default value.</summary>
    ResetToTemplate,

    /// <summary>The setting goes back to its value before the effect started.</summary>
    ResetToPrevious,
}

/// <summary>An effect that changes a setting which is a number, such as a volume.</summary>
public sealed class FloatSettingEffect : SettingEffect<float>;

/// <summary>An effect that switches a setting on or off.</summary>
public sealed class BoolSettingEffect : SettingEffect<bool>;
