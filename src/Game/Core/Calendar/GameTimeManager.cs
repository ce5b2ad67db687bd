using Engine;

namespace Game;

/// <summary>
/// An asset that controls the global time scale: it pauses the game while its condition holds, such as while a menu is
/// open, and applies the game speed otherwise.
/// </summary>
public sealed class GameTimeManager : Asset, ISetupableAtom
{
    static float gameSpeed = 1;

    public Conditional pauseCondition = (Condition)false;

    /// <summary>
    /// Raised after the time scale was set because the game was paused, resumed or changed its speed.
    /// </summary>
    public static event Action? OnTimeScaleChanged;

    public static bool IsPaused { get; private set; }

    public void Setup() => pauseCondition.Setup(HandlePause);

    /// <summary>
    /// Sets the game's speed, where 1 is normal. While the game is paused, it takes effect on resuming.
    /// </summary>
    public static void SetGameSpeed(float speed)
    {
        gameSpeed = speed;
        if (!IsPaused) ApplyTimeScale();
    }

    static void HandlePause(bool isPaused)
    {
        IsPaused = isPaused;
        ApplyTimeScale();
    }

    static void ApplyTimeScale()
    {
        Clock.Scale = IsPaused ? 0 : gameSpeed;
        OnTimeScaleChanged.InvokeSafely(nameof(GameTimeManager));
    }
}
