using System.Collections;
using Engine;

namespace Game;

/// <summary>Counts the props of the scene that are being built, so that others can wait for them.</summary>
public static class SceneObjectLoadingFence
{
    static int loadingProps;

    public static void AddLoadingProcess() => loadingProps++;

    /// <summary>Ends what <see cref="AddLoadingProcess"/> has begun, unless the game was restarted since.</summary>
    public static void RemoveLoadingProcess() => loadingProps = Math.Max(0, loadingProps - 1);

    /// <summary>Returns a wait that ends when no prop is being built.</summary>
    public static IWait WhenLoaded() => new Until(static () => loadingProps == 0);

    /// <summary>
    /// A coroutine that waits until no prop is being built, also for those that are asked for in this very frame.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator LoadingFence()
    {
        if (loadingProps == 0) yield return null;
        if (loadingProps == 0) yield break;

        Log.Message($"Yielding for the load of {loadingProps} objects");
        yield return WhenLoaded();
        yield return null;
    }
}
