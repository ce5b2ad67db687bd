using System.Diagnostics;
using Engine;
using Framework;
using Game.Tests;

namespace Soak;

// The third kind of run: random input of all devices, wherever it leads.
sealed partial class SoakRun
{
    const int InputsPerGame = 1000, InputsPerCheck = 250;
    const int MaxStagesAhead = 10;
    const int MaxSecondsPerFrame = 150;

    static readonly float[] frameRates = [15, 30, 60];

    Random inputRandom = null!;
    Monkey monkey = null!;
    ScreenCoverage coverage = null!;
    bool hasBegun, isClosing;
    int checks;
    long lastFrameTime = Stopwatch.GetTimestamp();

    /// <summary>
    /// Sends a number of random inputs, and prints what was reached with them. Returns false at a fault. Every thousand
    /// inputs another game begins, with a seed that is one higher.
    /// </summary>
    public bool SendInputs(int count, int seed)
    {
        int sent = 0;
        coverage = new(diary);
        using var watchdog = new Timer(EndIfHanging, null, TimeSpan.FromSeconds(10), TimeSpan.FromSeconds(10));
        return TryPlay(() => $"{sent} inputs, the last game with seed {seed + (sent - 1) / InputsPerGame}", () =>
        {
            while (sent < count)
            {
                if (sent % InputsPerGame == 0) BeginGame(seed + sent / InputsPerGame);
                SendInput();
                sent++;
                if (sent % InputsPerCheck == 0 || sent == count) FindWayOn();
                if (sent % (10 * InputsPerGame) == 0) output.WriteLine($"{sent} inputs");
            }

            foreach (string screen in coverage.Missing) diary.Note("never open", screen);
        });
    }

    /// <summary>Starts the game for a new player, and loads a premade save or stays in the main menu.</summary>
    void BeginGame(int seed)
    {
        if (hasBegun)
        {
            monkey.Dispose();
            game.Dispose();
            Directory.Delete(folder, recursive: true);
            Directory.CreateDirectory(folder);
        }

        hasBegun = true;
        diary.Remember($"begins the game of seed {seed}");
        inputRandom = new(Rng.Hash(seed));
        SimulatedInput.ResizeWindow(new(1920, 1080));
        Open();

        var saves = TemplateSave.GetDebugSaves();
        int choice = seed % (saves.Count + 1);
        diary.Note("begun with", choice == 0 ? "nothing" : saves[choice - 1].gameSave);
        if (choice == 0) return;

        GameResetter.LoadFromTemplate(saves[choice - 1]);
        game.Until(static () => !InputBlocker.IsGameBusy && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE));
    }

    /// <summary>Starts the game on the data that is there.</summary>
    void Open()
    {
        game = new(folder) { HasStory = true, BeginsAtFirstPlace = true };
        game.FrameSeconds = 1 / frameRates[inputRandom.Next(frameRates.Length)];
        game.OnFrame += CheckFrame;
        game.OnFrame += NoteFrame;
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        monkey = new(game, inputRandom, diary);
    }

    void SendInput()
    {
        // What the game draws at random does not depend on how many frames it took to load.
        Rng.Source = new(inputRandom.Next());
        GameInitializerManaged.OnSavingToQuitOrReset -= NoteClosing;
        GameInitializerManaged.OnSavingToQuitOrReset += NoteClosing;

        monkey.Send();
        coverage.Update();
        if (!isClosing && InputBlocker.IsGameBusy) WaitForGame();
        if (isClosing) Reopen();
    }

    /// <summary>Sends a few more inputs while the game loads, and waits for the rest of the time.</summary>
    void WaitForGame()
    {
        for (int inputs = inputRandom.Next(3); inputs > 0; inputs--) monkey.Send();
        game.Until(static () => !InputBlocker.IsGameBusy);
    }

    void NoteClosing() => isClosing = true;

    /// <summary>Waits until the game is back in the main menu or starts it anew, and looks for its saves.</summary>
    void Reopen()
    {
        game.Until(static () => !GameInitializerManaged.savingToQuitOrReset);
        isClosing = false;

        // In the main menu, the player may have deleted a run in this very moment.
        var runs = SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE) ? [] : SaveManager.Slots;
        var dates = runs
            .Select(SaveManager.GetSave)
            .OfType<GameSave>()
            .ToDictionary(static save => save.id, static save => save.currentDate.TotalDays);

        diary.Note("left for", GameResetter.isReloading ? "the main menu" : "good");
        if (GameResetter.isReloading)
        {
            game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        }
        else
        {
            monkey.Dispose();
            game.Dispose();
            Open();
        }

        FaultException.ThrowIf(Alert.IsOpen, "the start shows an alert");
        foreach (var (slot, date) in dates)
        {
            int? savedDate = SaveManager.GetSave(slot)?.currentDate.TotalDays;
            FaultException.ThrowIf(
                savedDate is null || savedDate < date,
                $"the run in slot {slot} was on day {date}, and is now on day {savedDate}");
        }
    }

    /// <summary>Remembers for the watchdog that the game goes on.</summary>
    void NoteFrame()
    {
        lastFrameTime = Stopwatch.GetTimestamp();
        if (InputBlocker.IsGameBusy) Thread.Sleep(1);       // leaves the processor to the threads that load
    }

    /// <summary>Lets a player with one device find the way on. The devices take turns.</summary>
    void FindWayOn()
    {
        monkey.LetGo();
        var devices = Enum.GetValues<PlayerDevice>();
        using var player = new WayOn(game, devices[checks++ % devices.Length], inputRandom, diary);
        player.Find();

        // What only a sensible player gets to see deserves random input as well.
        for (int stages = inputRandom.Next(MaxStagesAhead); stages > 0; stages--) player.Find();
        if (inputRandom.Next(2) == 0 && player.TryBeginAdvice()) diary.Note("handed over", "advice");
        if (!SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)) new Gains(inputRandom, diary).GiveAny();
        if (isClosing) Reopen();
    }

    /// <summary>Ends the process with a report if a frame takes minutes.</summary>
    void EndIfHanging(object? state)
    {
        if (Stopwatch.GetElapsedTime(lastFrameTime).TotalSeconds < MaxSecondsPerFrame) return;

        foreach (string entry in diary.Latest) output.WriteLine($"    {entry}");
        output.WriteLine("FAULT: the game hangs");
        Environment.Exit(1);
    }
}
