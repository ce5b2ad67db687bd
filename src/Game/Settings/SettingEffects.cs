using Engine;

namespace Game;

/// <summary>Base class of the effects that change a player setting, and can change it back when they are stopped.</summary>
public abstract class SettingEffect<T> : Effect, IStoppableEffect where T : struct
{
    public required SettingID setting;
    public T targetValue;
    public SettingsChangeResetBehavior behaviorOnStop;

    T? previous;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (behaviorOnStop == SettingsChangeResetBehavior.ResetToTemplate) SettingsManager.Instance?.TryReset(setting);
        if (behaviorOnStop == SettingsChangeResetBehavior.ResetToPrevious && previous is { } value)
            setting.TrySetValue(value);
        previous = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        previous ??= setting.TryGetValue<T>(out var value) ? value : null;
        if (previous is null || !setting.TrySetValue(targetValue)) Log.Warning($"Unable to set setting {setting}");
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
