using System.Collections.Concurrent;
using System.Diagnostics;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Soak;

/// <summary>
/// One run of the real game over many days, played by a <see cref="RandomPlayer"/> and audited by a
/// <see cref="Ledger"/>. It ends the game at random moments, in every way that a game can end, and starts it again.
/// </summary>
sealed partial class SoakRun : IDisposable
{
    /// <summary>The game time after which a day counts as endless. The most crowded ones take less than half.</summary>
    const float MaxDaySeconds = 600;

    /// <summary>The number of moves after which a day counts as endless, also if its time stands still.</summary>
    const int MaxMovesPerDay = 5000;

    const int DaysPerReport = 100;
    const int MaxFailures = 5;          // one after the other, of a player who has been careless

    readonly string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;
    readonly TextWriter output = Console.Out;
    readonly ConcurrentQueue<string> errors = [];
    readonly ConcurrentDictionary<string, int> warnings = [];
    readonly Diary diary = new();
    readonly Random random;
    readonly int seed;

    GameHost game = null!;
    RandomPlayer? player;
    CarelessHands? slips;               // of a careless player
    Ledger ledger = null!;
    bool isAuditing;
    bool isLeaving;
    int failures;

    public SoakRun(int seed)
    {
        this.seed = seed;
        random = new(seed);
        Console.SetOut(TextWriter.Null);            // silences the game's log
        Console.SetError(TextWriter.Null);

        // Set before the initial values are recorded, so that they outlast every restart of the game.
        Rng.Source = new(seed);
        Log.OnLine += ReadLog;
        GameHost.RecordInitialState();
    }

    /// <summary>Whether the player is careless between sensible moves, and hears the story.</summary>
    public bool IsCareless { get; init; }

    /// <summary>The number of days that have been played to their end.</summary>
    public int Days => ledger?.Days ?? 0;

    /// <summary>How often everything has happened that was noted.</summary>
    public Dictionary<string, int> Counts => new(diary.Counts);

    /// <summary>Plays a number of days to their end, and prints what happened. Returns false at a fault.</summary>
    public bool Play(int days) => TryPlay(() => $"{Days} days, {ledger?.BooksSold ?? 0} books sold", () =>
    {
        BeginRun();
        while (ledger.Days < days)
        {
            PlayDay();
            if (ledger.Days % DaysPerReport == 0) output.WriteLine($"{ledger.Days} days");
        }
    });

    public void Dispose()
    {
        player?.Dispose();
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    static string DescribeMoment()
    {
        if (!SceneLoader.IsReady) return "loading";
        if (RecommendationManager.Instance?.request is not null) return "advice";
        return Location.Current?.currentState.ToString() ?? SceneLoader.CurrentGameSceneAddress;
    }

    /// <summary>Plays, and prints what happened. Returns false at a fault.</summary>
    bool TryPlay(Func<string> describeProgress, Action play)
    {
        var watch = Stopwatch.StartNew();
        try
        {
            play();
        }
        catch (Exception fault)
        {
            diary.Report($"{fault.Message} in {DescribeMoment()}", fault.StackTrace!, entries: int.MaxValue);
        }

        foreach (var (fault, course) in diary.Faults) output.WriteLine($"FAULT: {fault}\n    {course}");
        foreach (string line in diary.Summary) output.WriteLine(line);
        foreach (var (warning, count) in warnings) output.WriteLine($"warned {count} times: {warning}");
        string faults = diary.Faults.Count == 0 ? "no fault" : $"{diary.Faults.Count} faults";
        output.WriteLine($"{describeProgress()}, {faults}, in {watch.Elapsed.TotalSeconds:0} s");
        return diary.Faults.Count == 0;
    }

    /// <summary>Starts a run on a random day of a season, which the seed decides, and saves it.</summary>
    void BeginRun()
    {
        Launch();
        if (IsCareless) BeginStory();
        else OpenEverything();
        game.ConfirmPopUps();

        var dates = Enumerable.Range(Date.Today.TotalDays + 1, Date.DAYS_PER_YEAR).Select(static day => new Date(day));
        Date[] mornings = [.. dates.Where(date => date.season == seed % Date.SEASONS)];
        var saving = GameState.SetDateTo(mornings[random.Next(mornings.Length)]);
        game.Until(() => saving.IsCompleted);

        ledger = new();
        Attach();
    }

    /// <summary>Begins a new game, or goes on with one of the premade saves.</summary>
    void BeginStory()
    {
        var saves = TemplateSave.GetDebugSaves();
        int choice = seed % (saves.Count + 1);
        diary.Note("begun with", choice == 0 ? "nothing" : saves[choice - 1].gameSave);
        if (choice == 0) game.GoTo(SceneLoader.MAP_SCENE);
        else GameResetter.LoadFromTemplate(saves[choice - 1], SceneLoader.MAP_SCENE);
        game.Until(static () => !InputBlocker.IsGameBusy && SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));
    }

    /// <summary>Begins a new game in which every place is open.</summary>
    void OpenEverything()
    {
        game.GoTo(SceneLoader.MAP_SCENE);
        GameState.Instance.seed = random.Next();
        GameState.SetBool("$wrenfoldOpen", true);
        GameState.SetBool("$wagonHome", true);
        foreach (var place in LocationTemplate.All) place.Unlock();
    }

    void PlayDay()
    {
        int day = ledger.Days;
        for (int moves = 0; ledger.Days == day; moves++)
        {
            bool isOverdue = Location.Current?.locationTime.PassedSeconds > MaxDaySeconds;
            FaultException.ThrowIf(isOverdue || moves > MaxMovesPerDay, "the day does not end");

            Move();
            if (!isLeaving && IsCareless && random.NextDouble() < RandomPlayer.ChanceOfSlip) BeCareless();

            // A game that is quitting has no more frames than its last save takes.
            if (!isLeaving) game.Play(random.NextSingle());
            if (isLeaving) Return();
            else if (random.NextDouble() < RandomPlayer.ChanceOfInterruption) EndAbruptly();
        }
    }

    void BeCareless()
    {
        slips!.Act(player!.Device);
        if (random.Next(10) == 0) player.ChangeDevice();
    }

    /// <summary>Lets the player make a move. After a careless one, the next may fail, but soon they must not.</summary>
    void Move()
    {
        try
        {
            player!.Move();
            failures = 0;
        }
        catch (PlayerFailedException failure) when (IsCareless && failures < MaxFailures)
        {
            diary.Note("failed", failure.Message.Split(" at ")[0]);
            failures++;
        }
    }

    /// <summary>Closes the game's window or kills the game, whatever is going on in it.</summary>
    void EndAbruptly()
    {
        bool isKilled = random.Next(2) == 0;
        diary.Note(isKilled ? "killed" : "window closed", DescribeMoment());
        if (!isKilled) GameInitializerManaged.SaveAndQuit();

        Return();
    }

    /// <summary>Waits for the main menu or starts the game again, and audits the run that it has loaded.</summary>
    void Return()
    {
        game.Until(static () => !GameInitializerManaged.savingToQuitOrReset);
        isAuditing = false;
        player!.Dispose();
        player = null;

        if (GameResetter.isReloading)
        {
            game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        }
        else
        {
            game.Dispose();
            Launch();
        }

        FaultException.ThrowIf(Alert.IsOpen, "the start shows an alert");
        ledger.AuditLoadedRun();
        Attach();
    }

    void Launch()
    {
        game = new(folder) { HasStory = IsCareless };
        game.OnFrame += CheckFrame;
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
    }

    /// <summary>Connects the ledger and a player to a game that has just started.</summary>
    void Attach()
    {
        isLeaving = false;
        isAuditing = true;
        ledger.Watch();
        GameInitializerManaged.OnSavingToQuitOrReset += NoteLeaving;
        player = new(game, random, diary, new(random, diary, ledger));
        slips = IsCareless ? new(game, random, diary) : null;
    }

    void NoteLeaving()
    {
        isLeaving = true;
        if (UIManager.GetScreen<EscapeMenu>().Active) diary.Note("left by menu", DescribeMoment());
    }

    void CheckFrame()
    {
        if (errors.TryDequeue(out string? error)) throw new FaultException($"logged: {error}");

        // From now on the run is unloaded, and the one on the disk takes its place.
        if (GameResetter.isReloading) isAuditing = false;
        if (!isAuditing) return;

        ledger.Audit();
        CheckDialogue();
    }

    /// <summary>Throws if a dialogue waits for an answer that the player cannot see.</summary>
    static void CheckDialogue()
    {
        var dialogue = UIManager.GetScreen<DialogBox>().View;
        bool isHidden = !dialogue.IsActive && Array.Exists(dialogue.optionLists, static list => list.IsAwaitingChoice);
        FaultException.ThrowIf(isHidden, "the dialogue waits for an answer, but is hidden");
    }

    void ReadLog(LogLevel level, string line)
    {
        if (level is LogLevel.Warning) warnings.AddOrUpdate(line, 1, static (_, count) => count + 1);
        else if (level is not LogLevel.Message) errors.Enqueue(line);
    }
}
