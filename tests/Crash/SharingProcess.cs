using Engine;
using Framework;
using Game.Tests;

namespace Crash;

/// <summary>
/// A game process that shares one run through a cloud. It checks what the last one has left there, for this machine and
/// for one that joins, and then saves one numbered state after another. On a slow cloud it saves once, and quits.
/// </summary>
static class SharingProcess
{
    public const string Command = "share-for-ever", SlowCommand = "share-slowly";

    const int Slot = 1;
    const string Variable = "Crashes";

    static readonly TimeSpan slowness = TimeSpan.FromSeconds(1.5);

    public static void Run(string command, string folder)
    {
        string cloudFolder = Directory.CreateDirectory(Path.Combine(folder, "Cloud")).FullName;
        ICloudSaves cloud = new CloudFolder(cloudFolder);
        if (File.Exists(GetSharedRun(cloudFolder))) CheckNewcomer(Path.Combine(folder, "Newcomer"), cloud);

        bool isSlow = command == SlowCommand;
        using var game = Start(Path.Combine(folder, "Machine"), isSlow ? new SlowCloud(cloud, slowness) : cloud);
        bool wasAsked = AnswerQuestions(game);
        int state = GameState.GetInt(Variable);

        // On a slow cloud, half of the players have no patience at all.
        bool isPatient = !isSlow || Random.Shared.Next(2) == 0;
        if (isPatient) Reports.Write(Compare(game, cloudFolder, wasAsked), state);

        do
        {
            GameState.SetInt(Variable, ++state);
            Reports.Write(Reports.Saving, state);
            var save = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            game.Until(() => save.IsCompleted);
            Reports.Write(Reports.Saved, state);
            if (!isSlow) FinishUpload(game);
        }
        while (!isSlow);

        game.Play(2 * Random.Shared.NextSingle());
    }

    static string GetSharedRun(string cloudFolder) => Path.Combine(cloudFolder, "Saves_ReleaseSave_save");

    static GameHost Start(string folder, ICloudSaves cloud)
    {
        SaveInitialization.SaveSlotToLoadID = Slot;
        GameAccount.Service = new SharingPlayer(cloud);
        return new(folder);
    }

    /// <summary>Checks that another machine, which joins now, gets the run without a question.</summary>
    static void CheckNewcomer(string folder, ICloudSaves cloud)
    {
        using (var game = Start(folder, cloud))
        {
            bool wasAsked = AnswerQuestions(game);
            bool hasRun = SaveManager.HasSlotAvailableSave(Slot) && !SaveManager.HasBrokenSave(Slot);
            Reports.Write(hasRun && !wasAsked ? Reports.Joined : Reports.Silent, GameState.GetInt(Variable));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Gives the suggested answer to every question of the start, and returns whether there was one.</summary>
    static bool AnswerQuestions(GameHost game)
    {
        bool wasAsked = false;
        while (!GameInitializerManaged.initialized)
        {
            game.Until(static () => GameInitializerManaged.initialized || Alert.IsOpen);
            if (GameInitializerManaged.initialized) break;

            wasAsked = true;
            game.Press(Key.Enter);
        }
        return wasAsked;
    }

    /// <summary>Returns whether this machine and the cloud hold the same save, once all uploads have ended.</summary>
    static string Compare(GameHost game, string cloudFolder, bool wasAsked)
    {
        FinishUpload(game);
        string local = File.ReadAllText(GameSave.Instance!.FilePath);
        string shared = StringCompression.Decompress(File.ReadAllText(GetSharedRun(cloudFolder)));
        var manifest = SaveManifest.Parse(File.ReadAllText(Path.Combine(cloudFolder, "cloud_save_manifest")));
        bool isListed = manifest?.GetEntry(GameSave.ToSaveFile(Slot))?.secondsPlayed == GameSave.Instance.secondsPlayed;

        if (local != shared || !isListed) return Reports.Silent;
        return wasAsked ? Reports.Asked : Reports.Alike;
    }

    static void FinishUpload(GameHost game)
    {
        game.Until(static () => ManagedFileSystem.FileHandler.Sharing == SharingState.Shared);
        game.Until(static () => ManagedFileSystem.WhenIdle().IsCompleted);
    }

    sealed class SharingPlayer(ICloudSaves cloud) : TestAccount
    {
        public override ICloudSaves? Cloud => cloud;
    }

    /// <summary>A cloud in which every call takes a while.</summary>
    sealed class SlowCloud(ICloudSaves cloud, TimeSpan delay) : ICloudSaves
    {
        public async Task<(CloudStatus Status, string Text)> Read(string slot)
        {
            await Task.Delay(delay);
            return await cloud.Read(slot);
        }

        public async Task<CloudStatus> Commit(string slot, string description, string text)
        {
            await Task.Delay(delay);
            return await cloud.Commit(slot, description, text);
        }

        public async Task<CloudStatus> Delete(string slot)
        {
            await Task.Delay(delay);
            return await cloud.Delete(slot);
        }
    }
}
