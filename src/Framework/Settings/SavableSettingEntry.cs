using Engine;

namespace Framework;

/// <summary>One entry of the settings file: a setting and its value in text form.</summary>
public sealed class SavableSettingEntry
{
    [FormerName("hash")] public SettingID id;
    public string savedValue = "";
}
