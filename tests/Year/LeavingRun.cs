using System.Text.Json.Nodes;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Year;

/// <summary>
/// One run that is either played straight through, or ended and started again: wherever the game saves in the morning,
/// and once in the course of each day. Every morning it writes down its saved objects, and what the player has read
/// since the last one. As nothing else is left to chance, both ways must write the same.
/// </summary>
sealed class LeavingRun : IDisposable
{
    const int FramesBeforeBoosts = 100;         // in the scene of a shop day, which is ready by then

    /// <summary>The moments at which a day is left, one a day in turn. On some days one of them does not come.</summary>
    static readonly Func<bool>[] moments =
    [
        static () => IsIn(LocationStateType.BeforeOutroPhase) && DialogManager.IsDialogRunning,
        static () => IsIn(LocationStateType.ClosingPhase) && !DialogManager.IsDialogRunning,
        static () => IsIn(LocationStateType.OutroPhase),
        static () => SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE) && ReadingDiary.IsCardOpen,
        static () => GameState.IsDayChangeQueued,
        static () => IsIn(LocationStateType.BeforeOpeningPhase),
        static () => IsIn(LocationStateType.VisitorPhase) && Location.VisitorsInShopToday > 3,
    ];

    static readonly GameEnding[] endings = Enum.GetValues<GameEnding>();

    readonly TextWriter output = Console.Out;
    readonly string playerName;
    readonly int seed;
    readonly bool isLeaving;
    readonly GameHost game;
    readonly MousePlayer mouse;
    readonly ReadingDiary diary;
    readonly Choices choices = new();
    JsonObject boosts = [];
    string scene = "";
    int framesInScene;
    int lastDay;
    int pauses;
    Func<bool>? momentToLeave;

    public LeavingRun(string playerName, int seed, bool isLeaving)
    {
        this.playerName = playerName;
        this.seed = seed;
        this.isLeaving = isLeaving;
        Console.SetOut(TextWriter.Null);            // silences the game's log
        Console.SetError(TextWriter.Null);

        // Set before the initial values are recorded, so that they outlast every restart of the game.
        Rng.Source = new(seed);
        Rng.PresentationSource = new LowRolls();        // or a longer wording would move a button, and delay its click
        MainThread.WaitsForWorkers = true;
        ScriptableEvent.GetRealTime = static () => (float)Clock.UnscaledTime;
        GameHost.RecordInitialState();

        game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        game.OnFrameStarting += SeedFrame;
        game.OnFrame += LeaveIfItIsTime;
        diary = new(game);
        mouse = new MousePlayer(game);
    }

    /// <summary>Plays a number of days, and writes a line of JSON after each of them.</summary>
    public void Play(int days)
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        mouse.Press("Slot_1");
        for (int day = 1; day <= days; day++)
        {
            if (isLeaving) momentToLeave = moments[day % moments.Length];
            PlayDay(endings[(day + day / moments.Length) % endings.Length]);
            game.Play(1).ConfirmPopUps();
            var state = new JsonObject
            {
                ["read"] = diary.TakeNews(), ["boosts"] = boosts.DeepClone(), ["saved"] = SavedObjects.Read(),
            };
            output.WriteLine(state.ToJsonString());
        }
    }

    public void Dispose()
    {
        mouse.Dispose();
        game.Dispose();
    }

    static bool IsIn(LocationStateType phase) => Location.Current?.currentState == phase;

    /// <summary>
    /// Begins the random numbers anew. What only meets the eye draws more of them after a restart, and would otherwise
    /// change all that the game decides later.
    /// </summary>
    void SeedFrame()
    {
        if (scene != SceneLoader.CurrentGameSceneAddress)
        {
            scene = SceneLoader.CurrentGameSceneAddress;
            framesInScene = 0;
            choices.Restart(GetSeed(scene));
        }

        // Boosts are not saved. Effects have to bring them back.
        if (framesInScene == FramesBeforeBoosts && Location.Current is { IsTradeOver: false }) boosts = GetBoosts();
        Seed($"{scene} {framesInScene++}");

        SceneLoader.OnLocationLoadingStateChanged -= SeedDayChange;
        SceneLoader.OnLocationLoadingStateChanged += SeedDayChange;
    }

    /// <summary>Begins the random numbers anew for the change of the day, in whatever frame it comes.</summary>
    void SeedDayChange(SceneLoader.SceneLoadingState state)
    {
        if (GameState.IsDayChangeQueued) Seed("day change");
    }

    void Seed(string moment) => Rng.Source = new(GetSeed(moment));

    int GetSeed(string moment) => Rng.Hash($"{seed} {Date.Today.TotalDays} {moment}".ToHash());

    static JsonObject GetBoosts() => new(
        from property in CMSManager.GetAtomsOfType<BoostableProperty>()
        let boosts = property.Boosts.Select(boost => $"{boost.GameplayEffectName} {boost.GetBoostPercentage()}")
        select KeyValuePair.Create(property.name, (JsonNode?)string.Join(", ", boosts.Order(StringComparer.Ordinal))));

    /// <summary>Plays to the next morning, and ends and continues the game in between if today's moment comes.</summary>
    void PlayDay(GameEnding ending)
    {
        int today = Date.Today.TotalDays;
        try
        {
            CreatePlayer().PlayDay();
            return;
        }
        catch (GameLeftException)
        {
            SimulatedInput.Release(PointerButton.Left);
        }

        string? place = Location.Template?.scene;
        Continue(ending);
        if (Date.Today.TotalDays != today) return;

        if (place is not null && !Location.IsOnLocation) SetOffAgain(place);
        CreatePlayer().PlayDay();
    }

    /// <summary>Begins a day that was left too early to be saved. The errands of its morning are.</summary>
    void SetOffAgain(string place)
    {
        mouse.ChoosePlace(LocationTemplate.OnMap.Single(template => template.scene == place));
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        mouse.Press("Stocking_Open_Shop");
    }

    YearPlayer CreatePlayer() => YearRun.CreatePlayer(playerName, game, mouse, choices, Pause);

    void LeaveIfItIsTime()
    {
        if (momentToLeave is null || !GameInitializerManaged.initialized || !momentToLeave()) return;

        // During the errands of the morning, it is left between them.
        if (SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE) && lastDay == Date.Today.TotalDays) return;

        momentToLeave = null;
        throw new GameLeftException();
    }

    /// <summary>Ends the game, and goes on with the run where the main menu leads to.</summary>
    void Continue(GameEnding ending)
    {
        SeedDayChange(SceneLoader.LoadingState);
        game.Restart(ending).Play(1);
        mouse.Press("Slot_1");
        game.Until(static () => SceneLoader.IsReady && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE));
    }

    /// <summary>Ends the game and continues it, in turn in each way that saves what the player has done.</summary>
    void Pause()
    {
        bool isMorning = Date.Today.TotalDays != lastDay;
        lastDay = Date.Today.TotalDays;

        // The day change has just saved. Later in the morning a killed game would lose something, and a step of the
        // tutorial keeps the run from being saved.
        GameEnding[] savingEndings = isMorning ? endings : [GameEnding.WindowClosed, GameEnding.LeftForMenu];
        if (isLeaving && (isMorning || !GameState.IsTutorialShowing))
            Continue(savingEndings[pauses % savingEndings.Length]);
        pauses++;

        StockingScreen.SetGenre(Genre.Crime);       // as after a start, for the same number of clicks
        game.Play(1);
        mouse.ReadPopUps();
        framesInScene = 0;
        choices.Restart(GetSeed("pause"));
    }

    /// <summary>Thrown out of whatever the player is doing when the game ends.</summary>
    sealed class GameLeftException : Exception;

    /// <summary>The player's choices, which begin anew in each scene, so that a repeated day is the same.</summary>
    sealed class Choices : Random
    {
        Random source = new(0);

        public void Restart(int seed) => source = new(seed);

        protected override double Sample() => source.NextDouble();
    }
}
