using Engine;

namespace Game;

/// <summary>The component that runs one shop day at one location, from the entry fee to the way home.</summary>
public sealed class Location : Component
{
    /// <summary>Raised when the day enters another phase, and once more after it has finished.</summary>
    public static event Action? OnStateChanged;

    public static event Action? OnLocationStarted;
    public static event Action? OnLocationStopped;
    public static event Action? OnTemplateChanged;

    /// <summary>The day that is being played, or null between days.</summary>
    public static Location? Current { get; private set; }

    public static bool IsOnLocation => Current is not null;

    /// <summary>The location of the scene that is running or loading, or null if that scene is no location.</summary>
    public static LocationTemplate? Template
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            OnTemplateChanged.InvokeSafely(nameof(Location));
        }
    }

    /// <summary>The number of visitors planned for the day.</summary>
    public static int VisitorsToday { get; set; }

    /// <summary>The number of visitors who have entered the shop today.</summary>
    public static int VisitorsInShopToday { get; set; }

    /// <summary>The number of visitors who have been created today.</summary>
    public static int VisitorsSpawnedToday { get; set; }

    public LocationStateType currentState { get; private set; }

    /// <summary>The run's record of the day's location.</summary>
    public LocationData Data { get; private set; } = null!;

    /// <summary>The walking paths of the day's scene: the first path manager below the day's object.</summary>
    public PathManager? PathHandler => Object.GetInChildren<PathManager>();

    /// <summary>The visitor spawner of the day's scene: the first one below the day's object.</summary>
    public VisitorSpawner? VisitorSpawnerInstance => Object.GetInChildren<VisitorSpawner>();

    /// <summary>The share of the day's estimated length that has passed. It exceeds 1 on a long day.</summary>
    public float PassedTimePercent => throw new NotImplementedException();

    public void StartVisitorPhase() => throw new NotImplementedException();

    public void FinishDay()
    {
        OnLocationStarted.InvokeSafely(this);
        OnLocationStopped.InvokeSafely(this);
        OnStateChanged.InvokeSafely(this);
        throw new NotImplementedException();
    }
}
