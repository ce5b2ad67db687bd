using Engine;
using Game;
using Game.Tests;

namespace Damage;

/// <summary>
/// The real game from its start to its end, with what a trial needs to do in it and to know about it.
/// </summary>
sealed class GameRun : IDisposable
{
    const int Happening = 7;

    readonly GameHost game;
    string? loggedException;

    /// <summary>Starts the game, waits for its first scene and closes the alerts that it shows.</summary>
    public GameRun(string folder, int slot)
    {
        SaveInitialization.SaveSlotToLoadID = slot;
        game = new(folder);
        Log.OnLine += (level, line) => loggedException ??= level == LogLevel.Exception ? line : null;

        game.Until(static () => GameInitializerManaged.initialized || InitializationStep.FailedStep is not null);
        if (InitializationStep.FailedStep is { } step)
        {
            game.Dispose();
            throw new HarmException(Outcome.BlockedStart, $"the step {step} failed");
        }

        WasPlayerTold = Alert.IsOpen;
        game.Until(static () => ManagedFileSystem.WhenIdle().IsCompleted);
        while (Alert.IsOpen) game.Press(Key.Enter);
    }

    /// <summary>Whether the start showed an alert.</summary>
    public bool WasPlayerTold { get; }

    /// <summary>A text that differs if anything in the run being played does.</summary>
    public string RunState
    {
        get
        {
            var save = GameSave.Instance!;
            OccurrenceManager.Instance.TryGetOccurence(Happening, out var happening);
            object?[] parts =
            [
                save.id, save.secondsPlayed, save.startScene, GameState.Instance, Inventory.Instance, Slots.Instance,
                happening,
            ];
            return SaveJson.Write(parts);
        }
    }

    /// <summary>The values of all settings as texts.</summary>
    public Dictionary<SettingID, string> Settings => SettingsManager.Instance!.behaviors
        .ToDictionary(static setting => setting.Key, static setting => setting.Value.ToSavableString());

    /// <summary>Changes every part of the run, and some settings.</summary>
    public void Advance()
    {
        Date.Today.Add(17);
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
}
