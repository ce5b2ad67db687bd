using System.Collections;
using Engine;

namespace Game;

/// <summary>Counts the props of the scene that are being built, so that others can wait for them.</summary>
public static class SceneObjectLoadingFence
{
    static int _loadingSceneObjects;

    public static void AddLoadingProcess() => _loadingSceneObjects++;

    /// <summary>Ends what <see cref="AddLoadingProcess"/> has begun, unless the game was restarted since.</summary>
    public static void RemoveLoadingProcess() => _loadingSceneObjects = Math.Max(0, _loadingSceneObjects - 1);

    /// <summary>Returns a wait that ends when no prop is being built.</summary>
    public static IWait WhenLoaded() => new Until(static () => _loadingSceneObjects == 0);

    /// <summary>
    /// A coroutine that waits until no prop is being built, also for those that are asked for in this very frame.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator LoadingFence()
    {
        if (_loadingSceneObjects == 0) yield return null;
        if (_loadingSceneObjects == 0) yield break;

        Log.Message($"Yielding for the load of {_loadingSceneObjects} objects");
        yield return WhenLoaded();
        yield return null;
    }
}
