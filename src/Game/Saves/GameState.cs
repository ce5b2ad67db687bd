namespace Game;

/// <summary>What a run knows about itself: the day it is at, and the seed of everything drawn by lot.</summary>
public sealed class GameState : SaveableSingleton<GameState>
{
    public Date currentDate = Date.StartDate;
    public int seed = -1;

    /// <summary>The date that everybody listens to: the loaded run's own.</summary>
    public static Date CurrentSingletonDate { get; private set; } = new();

    /// <summary>True while a run is loaded.</summary>
    public static bool IsSetup { get; private set; }

    protected internal override void OnPreLoad() => (CurrentSingletonDate, IsSetup) = (currentDate, true);
    protected internal override void OnPreDispose() => IsSetup = false;
}
