using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Damage;

/// <summary>
/// The real game from its start to its end, with what a trial needs to do in it and to know about it.
/// </summary>
sealed class GameRun : IDisposable
{
    const int Happening = 7;
    const string CloudCopy = "The cloud’s copy";

    readonly GameHost game;
    string? loggedException;
    int secondsPlayed;                  // as it was loaded or saved last

    /// <summary>
    /// Starts the game, answers its questions about the cloud, waits for its first scene and closes the alerts that it
    /// shows.
    /// </summary>
    /// <param name="hasCloud">Whether the player shares their runs through the folder <see cref="IntactFiles.Cloud"/>.</param>
    /// <param name="choice">The copy that the player keeps of each run of which the cloud has another one.</param>
    public GameRun(string folder, int slot, bool hasCloud = false, ConflictChoice choice = ConflictChoice.UseLocal)
    {
        SaveInitialization.SaveSlotToLoadID = slot;
        if (hasCloud) GameAccount.Service = new CloudAccount(GameAccount.Service, Path.Combine(folder, IntactFiles.Cloud));
        game = new(folder);
        Log.OnLine += (level, line) => loggedException ??= level == LogLevel.Exception ? line : null;

        while (!HasStarted)
        {
            game.Until(static () => HasStarted || Alert.IsOpen);
            if (HasStarted) break;

            QuestionCount++;
            bool isConflict = World.GetAll<Button>(activeOnly: true).Exists(static button => button.Name == CloudCopy);
            HasChosenCloud |= isConflict && choice is ConflictChoice.UseCloud;
            if (!isConflict) game.Click("Keep it");         // a run that has left the cloud
            else game.Click(choice is ConflictChoice.UseCloud ? CloudCopy : "This machine’s copy");
        }

        if (InitializationStep.FailedStep is { } step)
        {
            game.Dispose();
            throw new HarmException(Outcome.BlockedStart, $"the step {step} failed");
        }

        secondsPlayed = GameSave.Instance!.secondsPlayed;
        WasPlayerTold = Alert.IsOpen;
        game.Until(static () => ManagedFileSystem.WhenIdle().IsCompleted);
        while (Alert.IsOpen) game.Press(Key.Enter);
    }

    /// <summary>Whether the start showed an alert.</summary>
    public bool WasPlayerTold { get; }

    /// <summary>How many runs the player was asked about, because the cloud has another copy or none any more.</summary>
    public int QuestionCount { get; }

    /// <summary>Whether the player has kept a copy from the cloud.</summary>
    public bool HasChosenCloud { get; }

    /// <summary>A text that differs if anything in the run being played does.</summary>
    public string RunState
    {
        get
        {
            var save = GameSave.Instance!;
            return $"{save.id} {secondsPlayed} {save.startScene}\n{RunAccount.Describe()}";
        }
    }

    /// <summary>The values of all settings as texts.</summary>
    public Dictionary<SettingID, string> Settings => SettingsManager.Instance!.behaviors
        .ToDictionary(static setting => setting.Key, static setting => setting.Value.ToSavableString());

    static bool HasStarted => GameInitializerManaged.initialized || InitializationStep.FailedStep is not null;

    /// <summary>Changes every part of the run, and some settings.</summary>
    public void Advance()
    {
        Date.Today.Add(17);
        DayData.Today.Day = new(Date.Today);
        Inventory.Instance.money.Add(1234 * GameSave.Instance!.id);
        OccurrenceManager.Instance.SetOccured(Happening);
        GameState.SetString("DogName", $"Bücherwurm {Date.Today.TotalDays}");
        for (int i = 0; i < 5; i++) GameState.AddToInt($"Counter{i}", 37 * i + 11);

        SettingID.MasterVolume.TrySetValue(SettingID.MasterVolume.GetValue(0f) * 0.9f);
        SettingID.SkipTutorial.TrySetValue(true);
    }

    /// <summary>Saves the run, and returns false if the game tells the player that it could not.</summary>
    public bool SaveRun()
    {
        var saving = GameSave.Instance!.StageAndSaveAllLoadedInstances();
        secondsPlayed = GameSave.Instance.secondsPlayed;
        game.Until(() => saving.IsCompleted || Alert.IsOpen);
        return saving.IsCompletedSuccessfully;
    }

    /// <summary>Saves the settings, and returns false if the game notes them as still to be written.</summary>
    public bool SaveSettings()
    {
        var saving = SettingsManager.Instance!.Save();
        game.Until(() => saving.IsCompleted);
        return !SettingsManager.SettingsChanged;
    }

    /// <summary>
    /// Plays on and saves the run and the settings, as a player would after whatever the start found.
    /// </summary>
    public void PlayOnAndSave()
    {
        Advance();
        HarmException.ThrowIf(!SaveRun() || !SaveSettings(), Outcome.BlockedStart, "saving is impossible");
    }

    /// <summary>Continues the run on the map, and returns all that it holds there.</summary>
    public string EnterMap()
    {
        game.Click($"Slot_{GameSave.Instance!.id}").UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();
        return RunAccount.Describe();
    }

    /// <summary>
    /// Buys something from the newspaper and saves while it is being revealed. Returns false if the game tells the
    /// player that it could not save.
    /// </summary>
    public bool Buy()
    {
        var purchase = new TradingPlayer(game, new Random(1)).Buy()
            ?? throw new InvalidOperationException("There is nothing to buy.");
        bool isSaved = SaveRun();
        HarmException.ThrowIf(!purchase.AddsUp, Outcome.SilentLoss, $"{purchase} was paid for, but not delivered");

        GoOnWithoutSaving();
        return isSaved;
    }

    /// <summary>Takes the shop from the map to a place.</summary>
    public void GoToPlace()
    {
        new TradingPlayer(game, new Random(1)).GoToPlace();
        game.Until(static () => ManagedFileSystem.WhenIdle().IsCompleted);
    }

    /// <summary>
    /// Ends the day at a place, and waits for the next morning. Returns false if the game tells the player that it could
    /// not save.
    /// </summary>
    public bool ChangeDay()
    {
        bool isSaved = true;
        Location.Current!.FinishDay();
        while (!HasArrivedOnMap())
        {
            game.Until(static () => Alert.IsOpen || HasArrivedOnMap());
            isSaved &= !Alert.IsOpen;
            GoOnWithoutSaving();
        }

        game.ConfirmPopUps();
        return isSaved;

        static bool HasArrivedOnMap() => SceneLoader.IsReady && SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE);
    }

    /// <summary>Deletes a slot, and returns what the game reports.</summary>
    public bool Delete(int slot)
    {
        var deletion = SaveManager.DeleteSave(slot);
        game.Until(() => deletion.IsCompleted);
        return deletion.Result;
    }

    public void Dispose()
    {
        game.Dispose();
        HarmException.ThrowIf(loggedException is not null, Outcome.Crash, loggedException!);
    }

    void GoOnWithoutSaving()
    {
        while (Alert.IsOpen) game.Click("Go on without saving");
    }

    /// <summary>The account of a player who shares their runs through a folder, and is otherwise the usual one.</summary>
    sealed class CloudAccount(IGameService usual, string folder) : IGameService
    {
        public bool IsSignedIn => usual.IsSignedIn;
        public string PlayerId => usual.PlayerId;
        public string PlayerName => usual.PlayerName;
        public ICloudSaves? Cloud { get; } = new CloudFolder(folder);

        public Task<bool> SignInSilently() => usual.SignInSilently();
        public Task<bool> SignInInteractive() => usual.SignInInteractive();
        public Task<bool> ReportProgress(string id, double percent) => usual.ReportProgress(id, percent);
        public Task<bool> Unlock(string id) => usual.Unlock(id);
        public void ShowAchievements() => usual.ShowAchievements();
    }
}
