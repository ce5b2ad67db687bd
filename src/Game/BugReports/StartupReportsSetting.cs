using Framework;

namespace Game;

/// <summary>The setting by which the player agrees to a report of a start that takes too long.</summary>
public sealed class StartupReportsSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => InitializationTimeoutBugreport.IsAllowed = Value;
}
