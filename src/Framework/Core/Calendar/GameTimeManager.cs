using Engine;

namespace Framework;

/// <summary>
/// An asset that controls the global time scale: it pauses the game while its condition holds, such as while a menu is
/// open, and applies the game speed otherwise.
/// </summary>
public sealed class GameTimeManager : Asset, ISetupableAtom
{
    static GameTimeManager? instance;
    static float gameSpeed = 1;

    public Conditional pauseCondition = (Condition)false;

    /// <summary>
    /// Raised after the time scale was set because the game was paused, resumed or changed its speed.
    /// </summary>
    public static event Action? OnTimeScaleChanged;

    public static bool IsPaused { get; private set; }

    /// <summary>
    /// Sets the game's speed, where 1 is normal. While the game is paused, it takes effect on resuming. Does nothing
    /// before the content has been set up.
    /// </summary>
    public static void SetGameSpeed(float speed)
    {
        if (instance is null) return;

        gameSpeed = speed;
        if (!IsPaused) FadeTimeTo(speed);
    }

    /// <summary>Pauses the game until it is resumed, or until the pause condition next changes.</summary>
    public static void Pause()
    {
        IsPaused = true;
        FadeTimeTo(0);
    }

    /// <summary>Resumes the game at its speed, although the pause condition may hold.</summary>
    public static void UnPause()
    {
        IsPaused = false;
        FadeTimeTo(gameSpeed);
    }

    /// <summary>Pauses or resumes the game as the pause condition says, undoing a change by hand.</summary>
    public static void RestorePreviousState() => HandlePause(instance?.pauseCondition.Evaluate() ?? false);

    /// <summary>Sets the global time scale at once, until the game is next paused, resumed or sped up.</summary>
    public static void FadeTimeTo(float endValue)
    {
        Clock.Scale = endValue;
        OnTimeScaleChanged.InvokeSafely(nameof(GameTimeManager));
    }

    public void Setup()
    {
        instance = this;
        pauseCondition.Setup(HandlePause);
    }

    static void HandlePause(bool isPaused)
    {
        if (isPaused) Pause();
        else UnPause();
    }
}
