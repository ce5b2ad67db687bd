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

    readonly string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;
    readonly TextWriter output = Console.Out;
    readonly ConcurrentQueue<string> errors = [];
    readonly ConcurrentDictionary<string, int> warnings = [];
    readonly Diary diary = new();
    readonly Random random;

    GameHost game = null!;
    RandomPlayer? player;
    Ledger ledger = null!;
    bool isAuditing;
    bool isLeaving;

    public SoakRun(int seed)
    {
        random = new(seed);
        Console.SetOut(TextWriter.Null);            // silences the game's log
        Console.SetError(TextWriter.Null);

        // Set before the initial values are recorded, so that they outlast every restart of the game.
        Rng.Source = new(seed);
        Log.OnLine += ReadLog;
        GameHost.RecordInitialState();
    }

    /// <summary>Plays a number of days to their end, and prints what happened. Returns false at a fault.</summary>
    public bool Play(int days) => TryPlay(() => $"{ledger?.Days ?? 0} days, {ledger?.BooksSold ?? 0} books sold", () =>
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
            foreach (string entry in diary.Latest) output.WriteLine($"    {entry}");
            output.WriteLine($"FAULT after {describeProgress()}, in {DescribeMoment()}: {fault}");
            return false;
        }

        foreach (string line in diary.Summary) output.WriteLine(line);
        foreach (var (warning, count) in warnings) output.WriteLine($"warned {count} times: {warning}");
        output.WriteLine($"{describeProgress()}, no fault, in {watch.Elapsed.TotalSeconds:0} s");
        return true;
    }

    /// <summary>Starts a new game on a random date with every place open, and saves it.</summary>
    void BeginRun()
    {
        Launch();
        game.GoTo(SceneLoader.MAP_SCENE);

        GameState.Instance.seed = random.Next();
        GameState.SetBool("$wrenfoldOpen", true);
        GameState.SetBool("$wagonHome", true);
        foreach (var place in LocationTemplate.All) place.Unlock();
        game.ConfirmPopUps();

        var saving = GameState.SetDateTo(new(Date.Today.TotalDays + 1 + random.Next(Date.DAYS_PER_YEAR)));
        game.Until(() => saving.IsCompleted);

        ledger = new();
        Attach();
    }

    void PlayDay()
    {
        int day = ledger.Days;
        for (int moves = 0; ledger.Days == day; moves++)
        {
            bool isOverdue = Location.Current?.locationTime.PassedSeconds > MaxDaySeconds;
            FaultException.ThrowIf(isOverdue || moves > MaxMovesPerDay, "the day does not end");

            player!.Move();
            if (isLeaving) Return(isRestarting: !player.HasQuit);
            else if (random.NextDouble() < RandomPlayer.ChanceOfInterruption) EndAbruptly();
        }
    }

    /// <summary>Closes the game's window or kills the game, whatever is going on in it.</summary>
    void EndAbruptly()
    {
        bool isKilled = random.Next(2) == 0;
        diary.Note(isKilled ? "killed" : "window closed", DescribeMoment());
        if (!isKilled) GameInitializerManaged.SaveAndQuit();

        Return(isRestarting: false);
    }

    /// <summary>Waits for the main menu or starts the game again, and audits the run that it has loaded.</summary>
    void Return(bool isRestarting)
    {
        game.Until(static () => !GameInitializerManaged.savingToQuitOrReset);
        isAuditing = false;
        player!.Dispose();
        player = null;

        if (isRestarting)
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
        game = new(folder);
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
    }

    void NoteLeaving()
    {
        isLeaving = true;
        ledger.NoteLeaving();
        if (UIManager.GetScreen<EscapeMenu>().Active) diary.Note("left by menu", DescribeMoment());
    }

    void CheckFrame()
    {
        if (errors.TryDequeue(out string? error)) throw new FaultException($"logged: {error}");
        if (isAuditing) ledger.Audit();

        // From now on the run is unloaded, and the one on the disk takes its place.
        if (GameResetter.isReloading) isAuditing = false;
    }

    void ReadLog(LogLevel level, string line)
    {
        if (level is LogLevel.Warning) warnings.AddOrUpdate(line, 1, static (_, count) => count + 1);
        else if (level is not LogLevel.Message) errors.Enqueue(line);
    }
}
