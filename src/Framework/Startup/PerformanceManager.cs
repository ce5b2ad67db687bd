using Engine;

namespace Framework;

/// <summary>Tracks whether a scene is loading behind the loading screen, which lifts the frame-rate limit.</summary>
public static class PerformanceManager
{
    public static event Action? OnLoadingModeChanged;

    public static bool IsLoadingMode
    {
        get;
        set
        {
            field = value;
            OnLoadingModeChanged.InvokeSafely(nameof(PerformanceManager));
        }
    }
}
