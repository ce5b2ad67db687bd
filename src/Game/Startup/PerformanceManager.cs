using Engine;

namespace Game;

/// <summary>Knows when the game is busy loading: nobody looks at the world then, and frames may be few.</summary>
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
