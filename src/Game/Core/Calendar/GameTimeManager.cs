using Engine;

namespace Game;

/// <summary>Lets the game stand still while its condition holds: a menu is open, the journal is being read.</summary>
public sealed class GameTimeManager : Asset, ISetupableAtom
{
    static float gameSpeed = 1;

    public Conditional pauseCondition = (Condition)false;

    public static event Action? OnTimeScaleChanged;
    public static bool IsPaused { get; private set; }

    public void Setup() => pauseCondition.Setup(HandlePause);

    /// <summary>1 is normal. During a pause it waits for the end of that.</summary>
    public static void SetGameSpeed(float speed)
    {
        gameSpeed = speed;
        if (!IsPaused) Apply();
    }

    static void HandlePause(bool isPaused)
    {
        IsPaused = isPaused;
        Apply();
    }

    static void Apply()
    {
        Clock.Scale = IsPaused ? 0 : gameSpeed;
        OnTimeScaleChanged.InvokeSafely(nameof(GameTimeManager));
    }
}
