using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component of the map scene that puts a button on every place that content defines, at the map's marker with the
/// name of the place's scene. Places with one scene share a button. The map opens on the place that the player chose
/// last.
/// </summary>
public sealed class LocationButtonWorldManager(string mapModel) : Component
{
    /// <summary>The place chosen last if the shop can still go there, else the first such place, or null.</summary>
    public static LocationTemplate? DefaultPlace
    {
        get
        {
            CMSManager.TryGetFirstByPath<LocationTemplate>(GameState.Instance.selectedLocation, out var last);
            return LocationTemplate.OnMap
                .Where(static place => place.IsAvailable)
                .MaxBy(place => place.scene == last?.scene);
        }
    }

    protected override void OnCreated()
    {
        foreach (string scene in LocationTemplate.All.Select(static place => place.scene).Distinct())
        {
            var position = ModelLibrary.Recipes.GetMarker(mapModel, scene).Position;
            Object.Add(new SceneObject($"{scene}-button")
            {
                LocalPosition = position,
                Components = [new LocationButtonWorld(scene)],
            });
        }
    }

    protected override void OnStarted() => StartCoroutine(ShowDefaultPlace());
    protected override void OnDestroyed()
    {
        if (LocalBubblePool.TryGetPool(LocalDialogBubbleType.LocationButton, out var pool)) pool.Clear();
    }

    static IEnumerator ShowDefaultPlace()
    {
        UIManager.GetScreen<MapUIManager>().HideDetails();       // they are of another day
        yield return null;                          // until the buttons are there
        if (DefaultPlace is { } place) UIManager.GetScreen<MapUIManager>().ShowDetails(place);
    }
}
