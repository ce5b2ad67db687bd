using Framework;

namespace Game;

/// <summary>The way to the place that the player has chosen on the map.</summary>
public static class LocationLoading
{
    extension(SceneLoader)
    {
        /// <summary>Changes to the scene of the location chosen on the map. Does nothing if none is chosen.</summary>
        public static Task LoadLocationScene()
        {
            if (!CMSManager.TryGetFirstByPath<LocationTemplate>(GameState.Instance.selectedLocation, out var location))
                return Task.CompletedTask;

            return SceneLoader.LoadScene(location.scene);
        }
    }
}
