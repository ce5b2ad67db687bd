namespace Framework;

/// <summary>
/// The setting for the size of the UI: 0 is the smallest, 1 the default, 2 the largest. While the large UI for small
/// screens is on, it reads 1, but keeps the value for later.
/// </summary>
public sealed class UIScalingSettingValue : FloatBaseSettingValue
{
    const float DefaultScale = 1;

    public override void Setup() => SettingID.UpscaleUI.Subscribe(OnValueChanged);

    protected override void OnValueChanged()
    {
        if (SettingID.UpscaleUI.GetValue(false)) Override(this, DefaultScale);
        else EndOverride(this);
    }
}
