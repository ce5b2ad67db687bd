using Engine;

namespace Game;

/// <summary>Says whether the debug menu is unlocked.</summary>
public static class DebugUIInitializer
{
    /// <summary>Raised whenever the debug menu is unlocked or locked, even if it already was.</summary>
    public static event Action? OnDebugUIUnlocked;

    /// <summary>Whether the debug menu is unlocked. Kept until the game is quit, and never saved.</summary>
    [field: CarriedOver("the restart to another save would lock the menu that asked for it")]
    public static bool DebugUIUnlocked
    {
        get;
        set
        {
            field = value;
            OnDebugUIUnlocked.InvokeSafely(nameof(DebugUIInitializer));
        }
    }
}
