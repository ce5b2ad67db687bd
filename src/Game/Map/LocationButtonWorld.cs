using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component at a place's point on the 3D map. It shows the place's button there for as long as the place is on the
/// map, and keeps the button's lock up to date.
/// </summary>
public sealed class LocationButtonWorld(LocationTemplate template) : Component
{
    /// <summary>The place itself and others with its scene, of which only one is on the map.</summary>
    readonly LocationTemplate[] rivals = [.. CMSManager.GetAtomsOfType<LocationTemplate>(template.scene)];

    LocalLocationBubbleDisplay? _display;

    // Only once the scene has a camera, without which a bubble would return to its pool.
    protected override void OnStarted()
    {
        foreach (var place in rivals)
        {
            place.hiddenConditional.onValueChanged += OnStateChanged;
            place.lockedConditional.onValueChanged += OnStateChanged;
        }
        Inventory.OnLocationUnlocked += OnLocationUnlocked;
        Refresh();
    }

    protected override void OnDestroyed()
    {
        foreach (var place in rivals)
        {
            place.hiddenConditional.onValueChanged -= OnStateChanged;
            place.lockedConditional.onValueChanged -= OnStateChanged;
        }
        Inventory.OnLocationUnlocked -= OnLocationUnlocked;
        Hide();
    }

    void OnStateChanged(bool _) => Refresh();
    void OnLocationUnlocked(string _) => Refresh();

    void Refresh()
    {
        if (LocationTemplate.OnMap.Contains(template)) Show();
        else Hide();
    }

    void Show()
    {
        if (_display is null)
        {
            var position = new TransformViewportPositionProvider { transform = Object };
            _display = LocalBubblePool.Get(position, LocalDialogBubbleType.LocationButton) as LocalLocationBubbleDisplay;
            _display?.SetLocation(template, Object);
            _display?.Show(template.mapDisplayName ?? template.title, skipReveal: true);
        }

        _display?.locationButton.SetLocked(template.IsLocked);

        // The details may still be those of the place that was here before.
        var map = UIManager.GetScreen<MapUIManager>();
        if (map.ShownPlace?.scene == template.scene) map.ShowDetails(template);
    }

    void Hide()
    {
        if (_display is not null) LocalBubblePool.Return(_display);
        _display = null;
    }
}
