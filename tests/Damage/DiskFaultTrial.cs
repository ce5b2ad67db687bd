using System.Text.RegularExpressions;
using Engine;
using Framework;
using Game.Tests;
using FileSet = System.Collections.Generic.IEnumerable<System.Collections.Generic.KeyValuePair<string, byte[]>>;

namespace Damage;

/// <summary>
/// Fails one file call of a start, a save, a purchase, a day change or a deletion, either alone or with all calls after
/// it, and checks what the game reports against what the next start finds.
/// </summary>
/// <param name="failingCall">The name of the call, or null for a dry run that only lists the calls.</param>
sealed class DiskFaultTrial(IntactFiles intact, DiskFaultTrial.Scenario scenario, string? failingCall, bool staysBroken)
    : ITrial
{
    /// <summary>The most recent slot, whose last save is not in the archive yet.</summary>
    const int Slot = SaveManager.SAVE_COUNT;

    readonly List<string> calls = [];
    readonly List<FileCall> successfulCalls = [];
    bool hasFailed;

    bool HasCloud => scenario is Scenario.StartWithCloud or Scenario.SaveWithCloud or Scenario.DeletionWithCloud;

    FileSet InitialFiles => HasCloud ? intact.FilesWithCloud : intact.Files;

    /// <summary>What the game is doing while its file calls fail.</summary>
    public enum Scenario
    {
        Start, StartWithoutArchive, StartWithCloud,
        Save, SaveOverDamagedFile, SaveWithCloud, SaveSettings,
        Purchase, DayChange,
        Deletion, DeletionWithCloud,
    }

    public string Description => $"{scenario}, failing {failingCall}{(staysBroken ? " and all later calls" : "")}";

    /// <summary>
    /// Returns two trials for every file call that each scenario makes, in the same order every time. In a scenario with
    /// a cloud, only calls in the cloud's folder fail: the others do so without a cloud, too.
    /// </summary>
    public static List<DiskFaultTrial> ListAll(IntactFiles intact)
    {
        var trials = new List<DiskFaultTrial>();
        foreach (var scenario in Enum.GetValues<Scenario>())
        {
            var dryRun = new DiskFaultTrial(intact, scenario, failingCall: null, staysBroken: false);
            TrialWorker.Judge(dryRun);      // any harm shows again in the real trials
            var calls = dryRun.calls.Where(call => !dryRun.HasCloud || IsInCloud(call));
            foreach (string call in calls.Order(StringComparer.Ordinal))
            {
                trials.Add(new(intact, scenario, call, staysBroken: false));
                trials.Add(new(intact, scenario, call, staysBroken: true));
            }
        }
        return trials;
    }

    public Outcome Run(string folder)
    {
        bool isReported = scenario switch
        {
            Scenario.Start or Scenario.StartWithoutArchive or Scenario.StartWithCloud => RunStart(folder),
            Scenario.Purchase or Scenario.DayChange => RunTrade(folder),
            Scenario.Deletion or Scenario.DeletionWithCloud => RunDeletion(folder),
            _ => RunSave(folder),
        };

        if (failingCall is not null && !hasFailed) throw new InvalidOperationException("The call was never made.");
        return isReported ? Outcome.PlayerTold : Outcome.Unnoticed;
    }

    bool RunStart(string folder)
    {
        var files = InitialFiles.Where(file => scenario != Scenario.StartWithoutArchive || !IsIn("Archive", file.Key));
        IntactFiles.WriteFolder(folder, files);

        bool isRunIntact, areSettingsIntact, wasTold;
        InjectFaults(folder);
        using (var game = new GameRun(folder, SaveManager.MostRecent, HasCloud))
        {
            Disk.Current = new();
            wasTold = game.WasPlayerTold;
            isRunIntact = game.RunState == intact.RunStates[Slot];
            areSettingsIntact = !game.Settings.Except(intact.Settings).Any();

            // The row of a slot in the main menu counts as telling the player.
            bool isSlotMarked = SaveManager.HasBrokenSave(Slot) && !SaveManager.HasSlotAvailableSave(Slot);
            bool isLost = !isRunIntact && !isSlotMarked || !areSettingsIntact;
            HarmException.ThrowIf(isLost && !wasTold, Outcome.SilentLoss, "something else was loaded");

            int played = GameSave.Instance!.id;
            if (game.RunState == intact.RunStates[played]) files = Except(files, GameSave.ToSaveFile(played));
            if (areSettingsIntact) files = Except(files, intact.SettingsName);
            game.PlayOnAndSave();
        }

        IntactFiles.CheckKept(folder, files);
        return wasTold || !isRunIntact;
    }

    bool RunSave(string folder)
    {
        bool isSettings = scenario == Scenario.SaveSettings;
        string name = isSettings ? intact.SettingsName : GameSave.ToSaveFile(Slot);
        var files = new Dictionary<string, byte[]>(InitialFiles);
        if (scenario == Scenario.SaveOverDamagedFile) files[name] = files[name][..100];
        IntactFiles.WriteFolder(folder, files);

        string before, after;
        bool isSaved;
        using (var game = new GameRun(folder, Slot, HasCloud))
        {
            before = StateOf(game);
            game.Advance();
            InjectFaults(folder);
            isSaved = isSettings ? game.SaveSettings() : game.SaveRun();
            after = StateOf(game);
        }

        bool isDurable = IsDurable(Path.GetFullPath(name, folder));
        HarmException.ThrowIf(isSaved && !isDurable, Outcome.SilentLoss, "a power cut could still undo the save");

        using (var next = new GameRun(folder, Slot, HasCloud))
        {
            string found = StateOf(next);
            HarmException.ThrowIf(isSaved && found != after, Outcome.SilentLoss, "the save is not there");
            HarmException.ThrowIf(found != after && found != before, Outcome.GoodCopyOverwritten, "both are gone");
        }

        IntactFiles.CheckKept(folder, Except(Except(files, name), intact.SettingsName));
        if (scenario == Scenario.SaveOverDamagedFile) IntactFiles.CheckKept(folder, [new(name, files[name])]);
        return !isSaved;

        // The play time is left out: it runs on while the game saves.
        string StateOf(GameRun game) => isSettings
            ? string.Join(' ', game.Settings)
            : RunAccount.Describe();
    }

    /// <summary>Buys something, or changes the day. The next start must find the run as it was before or after.</summary>
    bool RunTrade(string folder)
    {
        IntactFiles.WriteFolder(folder, intact.Files);

        string before, after;
        bool isSaved;
        using (var game = new GameRun(folder, Slot))
        {
            before = game.EnterMap();
            if (scenario == Scenario.DayChange) game.GoToPlace();
            InjectFaults(folder);
            isSaved = scenario == Scenario.Purchase ? game.Buy() : game.ChangeDay();
            after = RunAccount.Describe();
        }

        using var next = new GameRun(folder, Slot);
        string found = next.EnterMap();
        bool isAsBefore = !isSaved && found == before;
        HarmException.ThrowIf(
            !isAsBefore && found != after, Outcome.SilentLoss, RunAccount.FindDifference(after, found));
        return !isSaved;
    }

    bool RunDeletion(string folder)
    {
        IntactFiles.WriteFolder(folder, InitialFiles);

        bool isDeleted;
        using (var game = new GameRun(folder, slot: 1, HasCloud))
        {
            InjectFaults(folder);
            isDeleted = game.Delete(Slot);
        }

        using (var next = new GameRun(folder, Slot, HasCloud))
        {
            bool isThere = SaveManager.HasSlotAvailableSave(Slot);
            HarmException.ThrowIf(isDeleted && isThere, Outcome.SilentLoss, "the deleted run is back");

            bool isOlder = isThere && next.RunState != intact.RunStates[Slot];
            HarmException.ThrowIf(isOlder, Outcome.GoodCopyOverwritten, "only an older copy is left");
        }

        var others = Except(Except(intact.Files, GameSave.ToSaveFile(Slot)), intact.SettingsName);
        IntactFiles.CheckKept(folder, others.ExceptBy(intact.ArchiveOf(Slot), static file => file.Key));
        return !isDeleted;
    }

    /// <summary>Installs the faulty disk, which stays until the game ends.</summary>
    void InjectFaults(string folder) => Disk.Current = new FaultyDisk(call =>
    {
        string name = NameCall(call, folder);
        calls.Add(name);

        bool fails = name == failingCall || staysBroken && hasFailed;
        if (fails) hasFailed = true;
        else successfulCalls.Add(call);
        return fails;
    });

    /// <summary>
    /// Returns a name for a file call that is the same in every process, such as "Sync Saves/a.new #1".
    /// </summary>
    string NameCall(FileCall call, string folder)
    {
        string path = Regex.Replace(Path.GetRelativePath(folder, call.Path), @"\d{14}|\w{7}(?=\.settings)", "*");
        string prefix = $"{call.Method} {path} #";
        return prefix + (calls.Count(other => other.StartsWith(prefix, StringComparison.Ordinal)) + 1);
    }

    /// <summary>
    /// Returns whether a file's new text was synced, then renamed into place, and then its folder synced.
    /// </summary>
    bool IsDurable(string path)
    {
        int sync = successfulCalls.LastIndexOf(new(nameof(Disk.Sync), path + ".new"));
        int rename = successfulCalls.LastIndexOf(new(nameof(Disk.Rename), path + ".new"));
        int folderSync = successfulCalls.LastIndexOf(new(nameof(Disk.SyncFolder), Path.GetDirectoryName(path)!));
        return sync >= 0 && sync < rename && rename < folderSync;
    }

    static bool IsInCloud(string call) => call.Contains($" {IntactFiles.Cloud}", StringComparison.Ordinal);

    static bool IsIn(string subfolder, string name) => name.StartsWith($"{subfolder}/", StringComparison.Ordinal);

    /// <summary>Leaves the main copy and the backup of one file out of a set of files.</summary>
    static FileSet Except(FileSet files, string name) =>
        files.Where(file => file.Key != name && file.Key != $"Backup/{name}");
}
