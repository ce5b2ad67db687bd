using Engine;

namespace Framework;

/// <summary>Keeps every text of the large UI readable, whatever size it has in the normal one.</summary>
public static class LargeText
{
    // In a window of 1280 by 800, its capitals are 15 pixels high.
    const float MinFontSize = 26;

    /// <summary>Starts to watch the setting. Call it once, when the UI is created.</summary>
    public static void Setup()
    {
        Label.FindReadableSize = static label =>
            SettingID.UpscaleUI.GetValue(false) ? MinFontSize / GetScale(label.Parent) : 0;
        SettingID.UpscaleUI.Subscribe(Label.RefreshAll);
    }

    /// <summary>Returns how much smaller than the canvas's units those of an element are in the large UI.</summary>
    static float GetScale(SceneObject? element) => element switch
    {
        null => 1,
        ScreenSheet => ScreenSheet.LargeUIScale * GetScale(element.Parent),
        _ => (element.Get<LargeUIScale>()?.Scale ?? 1) * GetScale(element.Parent),
    };
}
