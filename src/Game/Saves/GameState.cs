using Engine;

namespace Game;

/// <summary>What a run knows about itself: its variables, the day it is at, and the seed of everything drawn by lot.</summary>
[Kind("Gameplay.GameState")]
public sealed partial class GameState : SaveableSingleton<GameState>
{
    public Dictionary<string, int> intDictionary = [];
    public Dictionary<string, string> stringDictionary = [];
    public Date currentDate = Date.StartDate;
    public int seed = -1;
    public string selectedLocation = "";

    /// <summary>The date that everybody listens to: the loaded run's own.</summary>
    public static Date CurrentSingletonDate { get; private set; } = new();

    /// <summary>True while a run is loaded.</summary>
    public static bool IsSetup => HasInstance;

    protected internal override void OnPreLoad()
    {
        currentDate.MoveListenersFrom(CurrentSingletonDate);
        CurrentSingletonDate = currentDate;
    }

    protected internal override void OnPostLoad()
    {
        foreach (string key in subscribedActions.Keys.ToArray()) InvokeAction(key);
    }
}
