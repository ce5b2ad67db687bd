namespace Framework;

/// <summary>
/// Shrinks a UI element for which the screen has no room in the large UI. The texts on it stay large enough to read.
/// </summary>
public sealed class LargeUIScale(float scale) : SetupableBehaviour
{
    public float Scale => scale;

    protected override void Setup()
    {
        Apply();
        SettingID.UpscaleUI.Subscribe(Apply);
    }

    protected override void Dispose() => SettingID.UpscaleUI.Unsubscribe(Apply);

    void Apply() => Object.LocalScale = new(SettingID.UpscaleUI.GetValue(false) ? scale : 1);
}
