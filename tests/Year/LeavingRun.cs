using System.Text.Json.Nodes;
using Engine;
using Game;
using Game.Tests;

namespace Year;

/// <summary>
/// One run that is either played straight through, or ended and started again wherever the game saves. It writes down
/// its saved objects every morning. As nothing else is left to chance, both ways must write the same.
/// </summary>
sealed class LeavingRun : IDisposable
{
    const int FramesBeforeBoosts = 100;         // in the scene of a shop day, which is ready by then

    readonly TextWriter output = Console.Out;
    readonly string playerName;
    readonly int seed;
    readonly bool isLeaving;
    readonly GameHost game;
    readonly MousePlayer mouse;
    JsonObject boosts = [];
    string scene = "";
    int framesInScene;
    int lastDay;
    int pauses;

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
        mouse = new MousePlayer(game);
    }

    /// <summary>Plays a number of days, and writes the saved objects after each of them as a line of JSON.</summary>
    public void Play(int days)
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        mouse.Press("Slot_1");
        for (int day = 1; day <= days; day++)
        {
            YearRun.CreatePlayer(playerName, game, mouse, new(Rng.Hash(seed + day)), Pause).PlayDay();
            var state = new JsonObject { ["boosts"] = boosts.DeepClone(), ["saved"] = SavedObjects.Read() };
            output.WriteLine(state.ToJsonString());
        }
    }

    public void Dispose()
    {
        mouse.Dispose();
        game.Dispose();
    }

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
        }

        // Boosts are not saved. Effects have to bring them back.
        if (framesInScene == FramesBeforeBoosts && Location.IsOnLocation) boosts = GetBoosts();
        Rng.Source = new(Rng.Hash($"{seed} {Date.Today.TotalDays} {scene} {framesInScene++}".ToHash()));
    }

    static JsonObject GetBoosts() => new(
        from property in CMSManager.GetAtomsOfType<BoostableProperty>()
        let boosts = property.Boosts.Select(boost => $"{boost.GameplayEffectName} {boost.GetBoostPercentage()}")
        select KeyValuePair.Create(property.name, (JsonNode?)string.Join(", ", boosts.Order(StringComparer.Ordinal))));

    /// <summary>Ends the game and continues it, in turn in each way that saves what the player has done.</summary>
    void Pause()
    {
        bool isMorning = Date.Today.TotalDays != lastDay;
        lastDay = Date.Today.TotalDays;

        // The day change has just saved. Later in the morning a killed game would lose something, and a step of the
        // tutorial keeps the run from being saved.
        GameEnding[] endings = isMorning
            ? [GameEnding.Killed, GameEnding.WindowClosed, GameEnding.LeftForMenu]
            : [GameEnding.WindowClosed, GameEnding.LeftForMenu];
        if (isLeaving && (isMorning || !TutorialStack.IsTutorialShowing))
        {
            game.Restart(endings[pauses % endings.Length]).Play(1);
            mouse.Press("Slot_1");
            game.UntilIn(SceneLoader.MAP_SCENE);
        }
        pauses++;

        StockingScreen.SetGenre(Genre.Crime);       // as after a start, for the same number of clicks
        game.Play(1);
        mouse.ReadPopUps();
        framesInScene = 0;
    }
}
