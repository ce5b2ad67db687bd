using Engine;

namespace Game;

/// <summary>Holds the flag that says a scene is loading behind the cover, which lifts the frame limit.</summary>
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
