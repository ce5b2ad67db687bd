using Engine;

namespace Framework;

/// <summary>
/// Base class of assets that give defaults or visibility for some settings; a higher priority wins. A layer applies if
/// its condition holds at start-up, when no run is loaded yet.
/// </summary>
public abstract class SettingsLayer : Asset, IContentAtom, IPriorityAtom
{
    public ContentPriority priority;
    public Condition availabilityCondition = true;

    public bool IsAvailable => availabilityCondition.Evaluate();
    public int GetPriority() => priority;
}

/// <summary>An asset that says which settings are visible to the player.</summary>
public sealed class SettingsMask : SettingsLayer
{
    public Dictionary<SettingID, bool> mask = [];
}

/// <summary>
/// An asset with values of some settings, as the texts that the settings file uses: their defaults, or a preset of the
/// graphics quality.
/// </summary>
public sealed class SettingsTemplate : SettingsLayer
{
    public Dictionary<SettingID, string> save = [];

    /// <summary>Whether this is a preset for <see cref="QualityBenchmark"/>, and gives no defaults.</summary>
    public bool isQualitySetting;

    /// <summary>Returns whether a setting differs from the value that the template has for it, if it has one.</summary>
    public bool IsSettingChanged(SettingID id) =>
        save.TryGetValue(id, out string? text) && SettingsManager.Instance?.Find(id)?.IsCurrentValue(text) == false;

    /// <summary>Sets each of the template's settings to the template's value.</summary>
    public void LoadThisIntoCurrent()
    {
        Log.Message($"[Setting] Applying {name}");
        foreach (var (id, text) in save) SettingsManager.Instance?.Find(id)?.TryAssignFromString(text);
    }
}
