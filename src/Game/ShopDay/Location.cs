using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component that runs one shop day at one place: it charges the entry fee, plays the phases of the day in
/// order, and leads back to the map. Nothing is saved until the last visitor has gone, so a day that is left early
/// begins again. The evening is saved: whoever leaves in it comes back to it.
/// </summary>
public sealed partial class Location : Component
{
    /// <summary>The time of day, from 0 to 1, towards which the light moves while visitors come.</summary>
    const float EveningTime = 0.85f;

    const float SecondsPerTick = 1;

    readonly ScriptableToggle onLocationToggle = CMSManager.Get<ScriptableToggle>("toggle_IsOnLocation");

    /// <summary>Raised when the day enters another phase, and once more after it has finished.</summary>
    public static event Action? OnStateChanged;

    /// <summary>Raised when the shop has come to a place, also for an evening that the player comes back to.</summary>
    public static event Action<LocationTemplate>? OnArrived;

    /// <summary>Raised before a day at a place is counted as finished. Not raised for a day left early.</summary>
    public static event Action<LocationTemplate>? OnLeaving;

    /// <summary>Raised when a day has begun and its fee is paid, before its scene is enabled.</summary>
    public static event Action? OnLocationStarted;

    /// <summary>Raised when a day finishes, before the date advances. Not raised for a day left early.</summary>
    public static event Action? OnLocationStopped;

    public static event Action? OnTemplateChanged;

    /// <summary>For whatever brings a visitor to the shop by word of mouth, to call with that visitor.</summary>
    public static Action<VisitorTemplate>? WordOfMouthInvoked;

    /// <summary>The day that is being played, or null between days.</summary>
    public static Location? Current { get; private set; }

    public static bool IsOnLocation => Current is not null;

    /// <summary>The place of the scene that is running or loading, or null if that scene is no place.</summary>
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

    public PathManager? PathHandler { get; set; }
    public VisitorSpawner? VisitorSpawnerInstance { get; set; }
    public LocationTime locationTime { get; } = new();
    public LocationStateType currentState { get; private set; }

    /// <summary>The run's record of the day's place.</summary>
    public LocationData Data { get; private set; } = null!;

    /// <summary>The share of the day's estimated length that has passed. It exceeds 1 on a long day.</summary>
    public float PassedTimePercent => locationTime.PassedTimePercent;

    /// <summary>Whether the visitors have all been served, so that only the closing of the shop remains.</summary>
    public bool IsTradeOver => currentState > LocationStateType.VisitorPhase;

    /// <summary>Restarts the day's clock, sets the light moving towards evening, and lets the visitors come.</summary>
    public void StartVisitorPhase()
    {
        locationTime.Restart();
        StartCoroutine(RunClock());
        GameWorldTimeManager.SetWorldTimeSmoothDurationBased(EveningTime, locationTime.EstimatedDuration);
        VisitorSpawnerInstance?.StartSpawning(Template!);
    }

    /// <summary>
    /// Makes the best place of a scene the current one, or the one to whose evening the player comes back. A scene that
    /// is no place has none.
    /// </summary>
    public static void SetTemplate(string scene)
    {
        var places = CMSManager.GetAtomsOfType<LocationTemplate>(scene);
        var placesOfEvening = places.Where(static place => GetFirstPhase(place) != default);
        var template = LocationTemplate.GetBest(placesOfEvening).FirstOrDefault()
            ?? LocationTemplate.GetBest(places).FirstOrDefault();
        if (template is { IsAvailable: true })
        {
            Log.Message($"Loaded LocationTemplate {template.name}");
        }
        else if (template is not null)
        {
            Log.Warning($"No <b>available</b> template for {scene} found, using {template.name}. "
                + "Check if the the location is unlocked already.");
        }

        Template = template;
    }

    /// <summary>
    /// Counts a book that is about to be sold at the place, if there is any. Conditions ask for it as soon as it is sold.
    /// </summary>
    public static void CountSale(Genre genre) => Current?.Data.soldBooks[(int)genre] += 1;

    public void DespawnAllVisitors() => VisitorSpawnerInstance?.DespawnAllVisitors();

    /// <summary>Ends the day in whatever phase it is, and loads the next day's map. Only the first call acts.</summary>
    public void FinishDay()
    {
        if (Current != this) return;

        RecordFinishedDay();
        StartCoroutine(LoadMap());
    }

    protected override void OnCreated()
    {
        var template = Template ?? throw new InvalidOperationException("a day needs a location");
        Current = this;
        LocationTime.Today = locationTime;
        DayClock.StartDay(static () => UIManager.GetScreen<DialogBox>().IsAwaitingPlayer);
        VisitorsInShopToday = 0;
        GameInitializerManaged.OnSavingToQuitOrReset += StopEvening;
        currentState = FirstPhase;

        bool isNewDay = IsNewDay;
        if (isNewDay)
        {
            Inventory.Instance.money.Add(-template.GetPriceOfAttendance());
            DayData.Today.AddLocationVisited(template);
            DayData.Today.eveningPhase = default;
        }
        Data = template.GetData();
        OnArrived.InvokeSafely(template, this);
        locationTime.Init(template);

        if (isNewDay)
        {
            GameState.OnLocationStarted();
            OnLocationStarted.InvokeSafely(this);
        }
        else locationTime.SkipToEvening();
        onLocationToggle.SetState(true);
    }

    protected override void OnStarted()
    {
        if (Current == this) StartCoroutine(PlayPhases());
    }

    protected override void OnUpdate() => DayClock.Update();

    protected override void OnDestroyed()
    {
        GameInitializerManaged.OnSavingToQuitOrReset -= StopEvening;
        GameWorldTimeManager.StopBlend();
        if (Current == this) ClearCurrent();
    }

    static IEnumerator LoadMap()
    {
        // A day without phases ends while its own scene is still fading in, and the loader would drop the request.
        while (!SceneLoader.IsReady) yield return null;

        _ = SceneLoader.LoadScene(SceneLoader.MAP_SCENE);
    }

    IEnumerator PlayPhases()
    {
        yield return null;
        GameWorldTimeManager.SetTime(FirstTime);

        if (!IsNewDay) yield return ReturnToEvening();

        var first = currentState;
        foreach (var phase in Enum.GetValues<LocationStateType>().Where(phase => phase >= first))
        {
            // The evening is saved, and a save must not hold half a dialogue.
            while (phase > LocationStateType.VisitorPhase && DialogManager.IsDialogRunning) yield return null;

            currentState = phase;
            if (IsTradeOver) KeepEvening();
            OnStateChanged.InvokeSafely(this);
            if (Current != this) yield break;

            yield return LocationState.GetOrAwait(phase);
            if (Current != this) yield break;
        }

        while (DialogManager.IsDialogRunning) yield return null;
        FinishDay();
    }

    IEnumerator RunClock()
    {
        double nextTick = Clock.Time + SecondsPerTick;
        while (true)
        {
            yield return null;
            if (Clock.Time < nextTick) continue;

            nextTick = Clock.Time + SecondsPerTick;
            locationTime.Tick();
        }
    }

    /// <summary>Stops the phases, counts the day in the run's records, and queues the change of date.</summary>
    void RecordFinishedDay()
    {
        var template = Template!;
        OnLeaving.InvokeSafely(template, this);
        StopCoroutines();
        GameSave.Instance!.startScene = SceneLoader.MAP_SCENE;
        DayData.Today.eveningPhase = default;
        GameTimeManager.SetGameSpeed(1);

        Newable<LocationTemplate>.Instance.Remove(template);
        Data.daysAtLocation++;
        template.SetOccured(LocationTemplate.OC_VISITED);

        Template = null;
        OnLocationStopped.InvokeSafely(this);
        GameState.QueueFinishDayUpdate();
        ClearCurrent();
    }

    void ClearCurrent()
    {
        onLocationToggle.SetState(false);
        Current = null;
        LocationTime.Today = null;
        DayClock.EndDay();
        OnStateChanged.InvokeSafely(this);
    }
}
