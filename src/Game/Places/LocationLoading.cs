using Engine;
using Framework;

namespace Game;

/// <summary>The way to the place that the player has chosen on the map.</summary>
public static class LocationLoading
{
    /// <summary>Raised when the player sets off for a place, before its scene is loaded.</summary>
    public static event Action<LocationTemplate>? OnSettingOff;

    extension(SceneLoader)
    {
        /// <summary>Changes to the scene of the place chosen on the map. Does nothing if none is chosen.</summary>
        public static Task LoadLocationScene()
        {
            if (!CMSManager.TryGetFirstByPath<LocationTemplate>(GameState.Instance.selectedLocation, out var location))
                return Task.CompletedTask;

            OnSettingOff.InvokeSafely(location, nameof(LocationLoading));
            return SceneLoader.LoadScene(location.scene);
        }
    }
}
