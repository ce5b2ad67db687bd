using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component at a scene's point on the 3D map. It shows a button there for as long as a place with that scene is on
/// the map, and keeps it and the place's details up to date.
/// </summary>
public sealed class LocationButtonWorld(string scene) : Component
{
    /// <summary>The places with the scene, of which at most one is on the map.</summary>
    readonly LocationTemplate[] places = [.. CMSManager.GetAtomsOfType<LocationTemplate>(scene)];

    LocalLocationBubbleDisplay? _display;

    // Only once the scene has a camera, without which a bubble would return to its pool.
    protected override void OnStarted()
    {
        foreach (var place in places)
        {
            place.hiddenConditional.onValueChanged += OnStateChanged;
            place.lockedConditional.onValueChanged += OnStateChanged;
        }
        Inventory.OnLocationUnlocked += OnLocationUnlocked;
        Refresh();
    }

    protected override void OnDestroyed()
    {
        foreach (var place in places)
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
        if (LocationTemplate.OnMap.FirstOrDefault(place => place.scene == scene) is { } place)
        {
            Show(place);
            return;
        }

        Hide();
        var map = UIManager.GetScreen<MapUIManager>();
        if (map.ShownPlace?.scene == scene) map.HideDetails();
    }

    /// <summary>Shows a place, on the same button as the one before, so that this keeps the focus.</summary>
    void Show(LocationTemplate place)
    {
        if (_display is null)
        {
            var position = new TransformViewportPositionProvider { transform = Object };
            _display = LocalBubblePool.Get(position, LocalDialogBubbleType.LocationButton) as LocalLocationBubbleDisplay;
        }

        _display?.SetLocation(place, Object);
        _display?.Show(place.mapDisplayName ?? place.title, skipReveal: true);
        UIManager.GetScreen<MapUIManager>().UpdateDetails(place);
    }

    void Hide()
    {
        if (_display is not null) LocalBubblePool.Return(_display);
        _display = null;
    }
}
