using Framework;

namespace Game;

/// <summary>
/// Makes a button the tab of a page of settings. The button hides itself while the page has nothing to show.
/// </summary>
public sealed class TabToggle : SetupableBehaviour
{
    public required TabPage myPage;

    /// <summary>Called when the page is shown, and when another one takes its place.</summary>
    public Action? onActivePage, onNotActivePage;

    /// <summary>Shows the page of this tab.</summary>
    public void SetThis() => SettingsTabViewManager.Instance!.SetPage(myPage);

    protected override void Setup()
    {
        myPage.onShow += OnActive;
        myPage.onHide += OnNotActive;
        SettingsManager.onMaskChanged += OnMaskChanged;
        OnMaskChanged();
    }

    protected override void Dispose()
    {
        myPage.onShow -= OnActive;
        myPage.onHide -= OnNotActive;
        SettingsManager.onMaskChanged -= OnMaskChanged;
    }

    void OnActive() => onActivePage?.Invoke();
    void OnNotActive() => onNotActivePage?.Invoke();
    void OnMaskChanged() => Object.Active = myPage.HasActiveMembers;
}
