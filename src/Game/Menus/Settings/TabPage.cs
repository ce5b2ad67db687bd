using Engine;
using Framework;

namespace Game;

/// <summary>A page of the settings screen. It counts only while the player may see one of its settings.</summary>
public sealed class TabPage : SetupableBehaviour
{
    public required IReadOnlyList<ISettingElement> _settingElements;

    /// <summary>What is shown and hidden with the page.</summary>
    public required UIObject myContentRoot;

    public event Action? onShow, onHide;

    public bool HasActiveMembers => _settingElements.Any(static element => element.IsVisible());

    public void Show()
    {
        myContentRoot.Active = true;
        onShow?.Invoke();
    }

    public void Hide()
    {
        myContentRoot.Active = false;
        onHide?.Invoke();
    }
}
