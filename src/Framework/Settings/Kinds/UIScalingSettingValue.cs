namespace Framework;

/// <summary>
/// The setting for the size of the UI: 0 is the smallest, 1 the default, 2 the largest. While the large UI for small
/// screens is on, it reads 1, but keeps the value for later.
/// </summary>
public sealed class UIScalingSettingValue : FloatBaseSettingValue
{
    const float DefaultScale = 1;

    public override bool IsFixed => SettingID.UpscaleUI.GetValue(false);

    public override void Setup() => SettingID.UpscaleUI.Subscribe(OnLargeUIToggled);

    protected override void OnValueChanged()
    {
        if (IsFixed) Override(this, DefaultScale);
        else EndOverride(this);
    }

    void OnLargeUIToggled()
    {
        float former = Value;
        OnValueChanged();
        if (Value == former) InvokeChange();        // the player can choose it now, or no longer
    }
}
