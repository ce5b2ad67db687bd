using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>
/// Reads, changes and observes player settings by id: <c>SettingID.Vsync.GetValue(true)</c>. Until start-up has loaded
/// the settings, reads fail and subscriptions are ignored.
/// </summary>
public static class SettingIDUtility
{
    /// <summary>Reads a setting. Returns false if it has no value yet, or one of another type.</summary>
    public static bool TryGetValue<T>(this SettingID id, [MaybeNullWhen(false)] out T value)
    {
        var behavior = id.GetBehavior<BaseSettingValue<T>>();
        value = behavior is null ? default : behavior.Value;
        return behavior is { HasValue: true };
    }

    public static T GetValue<T>(this SettingID id, T fallback) =>
        id.TryGetValue<T>(out var value) ? value : fallback;

    /// <summary>Changes and applies a setting. Returns false if there is no such setting of that type.</summary>
    public static bool TrySetValue<T>(this SettingID id, T value)
    {
        if (id.GetBehavior<BaseSettingValue<T>>() is not { } behavior) return false;

        behavior.Value = value;
        return true;
    }

    /// <summary>Adds a listener for a setting's future changes. It is not called for the current value.</summary>
    public static void Subscribe(this SettingID id, Action listener) =>
        FindToObserve(id, "subscribe")?.OnChanged += listener;

    public static void Unsubscribe(this SettingID id, Action listener) =>
        FindToObserve(id, "unsubscribe")?.OnChanged -= listener;

    /// <summary>
    /// Wraps a player setting's change event, so that conditions and computed values that read the setting can
    /// subscribe to it.
    /// </summary>
    public static ChangeSource ToChangeSource(this SettingID id) =>
        new(changed => id.Subscribe(changed), changed => id.Unsubscribe(changed));

    /// <summary>Returns the object that implements a setting, or null if it is not of the given type.</summary>
    public static T? GetBehavior<T>(this SettingID id) where T : class =>
        SettingsManager.Instance?.Find(id) as T;

    /// <summary>Returns the object that implements a setting. Logs an error if content lacks the setting.</summary>
    static BaseSettingBehavior? FindToObserve(SettingID id, string purpose)
    {
        var behavior = id.GetBehavior<BaseSettingBehavior>();
        if (behavior is not null || SettingsManager.Instance is null) return behavior;

        // The genres None and All have no colour, and so no setting that could be missing.
        if (Enum.IsDefined(id)) Log.Error($"Failed to {purpose} {id}");
        return null;
    }
}
