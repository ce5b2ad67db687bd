using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component at a place's point on the 3D map. It shows the place's button there for as long as the place is
/// visible, and keeps the button's lock up to date.
/// </summary>
public sealed class LocationButtonWorld(LocationTemplate template) : Component
{
    LocalLocationBubbleDisplay? _display;

    // Only once the scene has a camera, without which a bubble would return to its pool.
    protected override void OnStarted()
    {
        template.hiddenConditional.onValueChanged += OnHiddenChanged;
        template.lockedConditional.onValueChanged += SetLocked;
        Inventory.OnLocationUnlocked += OnLocationUnlocked;
        SetActive(template.IsVisible);
    }

    protected override void OnDestroyed()
    {
        template.hiddenConditional.onValueChanged -= OnHiddenChanged;
        template.lockedConditional.onValueChanged -= SetLocked;
        Inventory.OnLocationUnlocked -= OnLocationUnlocked;
        SetActive(false);
    }

    void OnHiddenChanged(bool _) => SetActive(template.IsVisible);
    void OnLocationUnlocked(string _) => SetActive(template.IsVisible);
    void SetLocked(bool isLocked) => _display?.locationButton.SetLocked(isLocked);

    void SetActive(bool isShown)
    {
        if (isShown) Show();
        else Hide();
    }

    void Show()
    {
        if (_display is not null) return;

        var position = new TransformViewportPositionProvider { transform = Object };
        _display = LocalBubblePool.Get(position, LocalDialogBubbleType.LocationButton) as LocalLocationBubbleDisplay;
        _display?.SetLocation(template, Object);
        _display?.Show(template.mapDisplayName ?? template.title, skipReveal: true);
    }

    void Hide()
    {
        if (_display is not null) LocalBubblePool.Return(_display);
        _display = null;
    }
}
