using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>
/// How the game asks for the player's settings: <c>SettingID.RecommendationAutoAccept.GetValue(false)</c>. Early in the start there
/// are none yet: then nothing can be read, and nobody hears of changes.
/// </summary>
public static class SettingIDUtility
{
    public static SettingID ToSettingID(this Genre genre) => SettingID.CrimeColor + (int)genre;

    /// <summary>False where the setting holds something else than a T.</summary>
    public static bool TryGetValue<T>(this SettingID id, [MaybeNullWhen(false)] out T value)
    {
        var behavior = id.GetBehavior<BaseSettingValue<T>>();
        value = behavior is null ? default : behavior.Value;
        return behavior is { HasValue: true };
    }

    public static T GetValue<T>(this SettingID id, T otherwise) => id.TryGetValue<T>(out var value) ? value : otherwise;

    /// <summary>Takes effect at once. True also when nothing changes.</summary>
    public static bool TrySetValue<T>(this SettingID id, T value)
    {
        if (id.GetBehavior<BaseSettingValue<T>>() is not { } behavior) return false;
        behavior.Value = value;
        return true;
    }

    /// <summary>The listener hears of later changes, not of the present value.</summary>
    public static void Subscribe(this SettingID id, Action listener) => id.GetBehavior<BaseSettingBehavior>()?.OnChanged += listener;
    public static void Unsubscribe(this SettingID id, Action listener) => id.GetBehavior<BaseSettingBehavior>()?.OnChanged -= listener;

    /// <summary>The setting itself, for those who know what it can do besides.</summary>
    public static T? GetBehavior<T>(this SettingID id) where T : class => SettingsManager.Instance?.behaviors.GetValueOrDefault(id) as T;
}
