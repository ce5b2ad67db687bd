using System.Text.Json;
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays a run on two machines that share a cloud folder, and disturbs that folder.</summary>
public sealed class CloudSaveTests : SaveFolderTest
{
    const string Desktop = "desktop", Laptop = "laptop";
    const string LocalCopy = "This machine’s copy", CloudCopy = "The cloud’s copy";

    public CloudSaveTests() => Directory.CreateDirectory(Cloud);

    string Cloud => Path.Combine(Folder, "cloud");
    string CloudManifest => Path.Combine(Cloud, "cloud_save_manifest");
    string CloudRun => Path.Combine(Cloud, "Saves_ReleaseSave_save");
    string RejectedCopies => Path.Combine(Folder, Desktop, "Archive/Rejected");

    [Fact]
    public void Two_machines_play_a_run_in_turns()
    {
        Play(Desktop, pears: 1);
        Play(Laptop, pears: 2);                     // has the run of the other machine without a question
        foreach (var (machine, pears) in new[] { (Desktop, 3), (Laptop, 4) })
        {
            using var game = Launch(machine).Until(static () => Alert.IsOpen).Click(CloudCopy).UntilIn("MainMenu");
            Assert.Equal(pears - 1, Pears);
            PlayOn(game, pears);
        }

        AssertPlayed(Laptop, 4);
        AssertPlayed(Laptop, 4, hasCloud: false);
    }

    [Theory]
    [InlineData("local", LocalCopy)]
    [InlineData("local", CloudCopy)]
    [InlineData("cloud", LocalCopy)]
    [InlineData("cloud", CloudCopy)]
    public void The_player_chooses_a_copy_and_the_other_one_is_archived(string newerCopy, string choice)
    {
        Play(Desktop, pears: 1);
        if (newerCopy == "local") Play(Desktop, pears: 2, hasCloud: false);
        else Play(Laptop, pears: 2);

        string localText = File.ReadAllText(SaveOf(Desktop));
        string cloudText = StringCompression.Decompress(File.ReadAllText(CloudRun));
        using (var game = Launch(Desktop).Until(static () => Alert.IsOpen))
        {
            Assert.True(IsShown("Which shop is yours?"));
            game.Click(choice).UntilIn("MainMenu");
        }

        // The answer is for good, and the rejected copy does not come back when the chosen one is played on.
        bool isNewerChosen = newerCopy == "local" == (choice == LocalCopy);
        AssertPlayed(Desktop, isNewerChosen ? 2 : 1);
        Play(Desktop, pears: 9);
        AssertPlayed(Desktop, 9);

        string rejected = choice == LocalCopy ? cloudText : localText;
        Assert.Contains(rejected, Directory.GetFiles(RejectedCopies).Select(File.ReadAllText));
    }

    [Theory]
    [InlineData("local")]
    [InlineData("cloud")]
    public void The_question_suggests_the_copy_that_was_played_longer(string longerCopy)
    {
        Play(Desktop, pears: 1);
        if (longerCopy == "local") Play(Desktop, pears: 2, hasCloud: false);
        else Play(Laptop, pears: 2);

        using var game = Launch(Desktop).Until(static () => Alert.IsOpen).Press(Key.Enter).UntilIn("MainMenu");
        Assert.Equal(2, Pears);
    }

    [Fact]
    public void A_rejected_copy_can_still_be_played_after_many_starts()
    {
        Play(Desktop, pears: 1);
        Play(Laptop, pears: 2);
        Launch(Desktop).Until(static () => Alert.IsOpen).Click(CloudCopy).UntilIn("MainMenu").Dispose();
        for (int pears = 3; pears < 9; pears++) Play(Desktop, pears);

        // As the README says.
        string rejected = Assert.Single(Directory.GetFiles(RejectedCopies));
        File.Copy(rejected, SaveOf(Desktop), overwrite: true);
        File.Copy(rejected, BackupOf(Desktop), overwrite: true);
        Launch(Desktop).Until(static () => Alert.IsOpen).Click(LocalCopy).UntilIn("MainMenu").Dispose();
        AssertPlayed(Desktop, 1);
    }

    [Theory]
    [InlineData("run", 1)]
    [InlineData("manifest", 2)]
    public void An_upload_that_was_interrupted_is_finished_at_the_next_start(string missingPart, int pearsInCloud)
    {
        Play(Desktop, pears: 1);
        string file = missingPart == "run" ? CloudRun : CloudManifest;
        Disk.Current = new FaultyDisk(call => call == new FileCall(nameof(Disk.Create), file + ".new"));
        Play(Desktop, pears: 2);

        AssertPlayed(Laptop, pearsInCloud);         // a machine that joins in between gets what is there
        AssertPlayed(Desktop, 2);
        string save = File.ReadAllText(SaveOf(Desktop));
        Assert.Equal(save, StringCompression.Decompress(File.ReadAllText(CloudRun)));
        string time = Regex.Match(save, @"""secondsPlayed"": \d+").Value.Replace(" ", "");
        Assert.Contains(time, File.ReadAllText(CloudManifest));
    }

    [Fact]
    public void A_save_is_uploaded_although_the_next_one_has_failed()
    {
        Play(Desktop, pears: 1);
        int writes = 0;
        var writingRun = new FileCall(nameof(Disk.Create), SaveOf(Desktop) + ".new");
        Disk.Current = new FaultyDisk(call => call == writingRun && ++writes == 2);
        using (var game = Launch(Desktop).UntilIn("MainMenu"))
        {
            foreach (int pears in (int[])[2, 3])
            {
                Pears = pears;
                _ = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            }
            game.Until(static () => Alert.IsOpen);
        }

        Disk.Current = new();
        AssertPlayed(Laptop, 2);
    }

    [Fact]
    public void A_run_that_a_later_version_has_saved_elsewhere_is_neither_taken_nor_replaced()
    {
        Play(Desktop, pears: 1);
        Play(Laptop, pears: 2);
        EditCloudRun(AsLaterVersion);
        string later = File.ReadAllText(CloudRun);

        for (int pears = 1; pears < 3; pears++)
        {
            using var game = Launch(Desktop).Until(static () => Alert.IsOpen);
            Assert.True(IsShown("a later version of the game has saved one of them"));
            game.Click("Close").UntilIn("MainMenu");
            Assert.Equal((pears, false), (Pears, Alert.IsOpen));

            PlayOn(game, pears + 1);
            game.Click("Escape").Click("Menu_To_Menu").Until(static () => GameResetter.isReloading).UntilIn("MainMenu");
            Assert.False(Alert.IsOpen);         // once is enough
        }
        Assert.Equal(later, File.ReadAllText(CloudRun));

        // After the update, both copies are still there to choose from.
        EditCloudRun(static text => JsonChecksum.Append(text.Replace("9.0.0", GameDefinition.Current.Version)));
        using var next = Launch(Desktop).Until(static () => Alert.IsOpen);
        Assert.True(IsShown("Which shop is yours?"));
    }

    [Fact]
    public void A_run_of_a_later_version_that_comes_into_an_empty_slot_is_shown_but_not_played()
    {
        Play(Desktop, pears: 1);
        string later = AsLaterVersion(File.ReadAllText(SaveOf(Desktop)).Replace("\"id\": 1", "\"id\": 2"));
        using var game = Launch(Desktop).UntilIn("MainMenu");
        File.WriteAllText(CloudRun.Replace("Save_", "Save2_"), StringCompression.Compress(later));

        game.Click("Slot_2").Until(static () => GameResetter.isReloading).UntilIn("MainMenu");
        Assert.Equal((1, true), (GameSave.Instance!.id, IsShown("was last saved by a later version")));
        Assert.Equal(later, File.ReadAllText(SaveOf(Desktop).Replace("Save.", "Save2.")));
    }

    [Theory]
    [InlineData("Keep it")]
    [InlineData("Delete")]
    public void A_run_that_another_machine_has_deleted_goes_or_comes_back_only_if_the_player_says_so(string answer)
    {
        Play(Desktop, pears: 1);
        AssertPlayed(Laptop, 1);
        using (var game = Launch(Laptop).UntilIn("MainMenu"))
        {
            File.Delete(CloudRun);                  // as the other machine does
            File.WriteAllText(CloudManifest, """{"entries":[]}""");
            PlayOn(game, 2);
        }
        Assert.False(File.Exists(CloudRun));

        using (var game = Launch(Laptop).Until(static () => Alert.IsOpen))
        {
            Assert.True(IsShown("Your shop (Monday, 1 Summer, year 1, played for 0:0:"));
            game.Click(answer).UntilIn("MainMenu");
        }
        foreach (string machine in (string[])[Laptop, "new machine"])
        {
            using var game = Launch(machine).UntilIn("MainMenu");
            Assert.Equal((answer == "Keep it" ? 2 : 0, false), (Pears, Alert.IsOpen));
            Assert.Equal(answer == "Keep it", SaveManager.HasAnySave);
        }
    }

    [Theory]
    [InlineData("Play without it")]
    [InlineData("Share them again")]
    public void A_cloud_that_is_empty_all_at_once_may_be_a_drive_that_is_not_connected(string answer)
    {
        Play(Desktop, pears: 1);
        Directory.Move(Cloud, Cloud + "-away");
        Directory.CreateDirectory(Cloud);
        using (var game = Launch(Desktop).Until(static () => Alert.IsOpen).Click(answer).UntilIn("MainMenu"))
        {
            PlayOn(game, 2);
        }

        bool isRefilled = answer == "Share them again";
        Assert.Equal(isRefilled, File.Exists(CloudRun));
        if (!isRefilled)
        {
            Directory.Delete(Cloud);
            Directory.Move(Cloud + "-away", Cloud);
            AssertPlayed(Desktop, 2);
        }
        AssertPlayed(Laptop, 2);
    }

    [Theory]
    [InlineData("shared", "Shared in the cloud")]
    [InlineData("gone", "Not shared: no cloud")]
    [InlineData("read-only", "Not shared: no cloud")]
    [InlineData("damaged", "Not shared yet")]
    [InlineData("not fetched", "Not shared yet")]
    [InlineData("none", null)]
    public void The_main_menu_says_whether_the_runs_are_shared(string cloud, string? expected)
    {
        Play(cloud == "not fetched" ? Laptop : Desktop, pears: 1, hasCloud: cloud is "damaged" or "not fetched");
        if (cloud == "gone") Directory.Delete(Cloud);
        if (cloud == "read-only") Disk.Current = new FaultyDisk(IsWriteToCloud);
        if (cloud == "damaged") File.WriteAllText(CloudRun, "not a run");
        if (cloud == "not fetched") Disk.Current = new FaultyDisk(IsWriteOfRun);

        using var game = Launch(Desktop, hasCloud: cloud != "none").UntilIn("MainMenu");
        game.Until(static () => ManagedFileSystem.WhenIdle().IsCompleted).Play(0.1f);
        Assert.Equal(expected, GetShownTexts().SingleOrDefault(static text => text.Contains("hared")));

        static IEnumerable<string> GetShownTexts() =>
            World.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText);

        static bool IsWriteOfRun(FileCall call) =>
            call.Method == nameof(Disk.Create) && call.Path.Contains("ReleaseSave", StringComparison.Ordinal);
    }

    [Fact]
    public void A_question_without_an_answer_changes_nothing_and_comes_again()
    {
        Play(Desktop, pears: 1);
        Play(Laptop, pears: 2);
        string before = File.ReadAllText(SaveOf(Desktop));

        for (int start = 0; start < 2; start++)
        {
            using var game = Launch(Desktop).Until(static () => Alert.IsOpen).Press(Key.Escape).Play(0.5f);
            Assert.True(Alert.IsOpen);
            GameInitializerManaged.SaveAndQuit();           // the player closes the window
            game.Until(static () => !GameInitializerManaged.savingToQuitOrReset);
        }
        Assert.Equal(before, File.ReadAllText(SaveOf(Desktop)));
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("the manifest")]
    [InlineData("the run")]
    public void A_run_that_was_out_of_reach_at_the_start_is_not_overwritten(string stillLocked)
    {
        string? lockedFile = stillLocked switch { "the manifest" => CloudManifest, "the run" => CloudRun, _ => null };
        Play(Desktop, pears: 1);
        Play(Laptop, pears: 2);
        Directory.Move(Cloud, Cloud + "-away");
        Disk.Current = new FaultyDisk(call => call.Method == nameof(Disk.Read) && call.Path == lockedFile);
        using (var game = Launch(Desktop).UntilIn("MainMenu"))
        {
            Directory.Move(Cloud + "-away", Cloud);
            PlayOn(game.Play(2), 3);                // only the playing times tell the runs apart
        }
        Disk.Current = new();

        using var next = Launch(Desktop).Until(static () => Alert.IsOpen).Click(CloudCopy).UntilIn("MainMenu");
        Assert.Equal(2, Pears);
    }

    [Fact]
    public void A_run_that_begins_as_a_premade_save_does_not_replace_one_that_the_cloud_brings_meanwhile()
    {
        Play(Laptop, pears: 2);
        Directory.Move(Cloud, Cloud + "-away");
        using (var game = Launch(Desktop).UntilIn("MainMenu"))
        {
            Directory.Move(Cloud + "-away", Cloud);
            GameResetter.LoadFromTemplate(TemplateSave.GetDebugSaves()[0], "MainMenu");
            game.Until(static () => GameResetter.isReloading).UntilIn("MainMenu");
            Pears = 3;
            Save(game);
        }

        using var next = Launch(Desktop).Until(static () => Alert.IsOpen).Click(CloudCopy).UntilIn("MainMenu");
        Assert.Equal(2, Pears);
    }

    [Theory]
    [InlineData("gone")]
    [InlineData("read-only")]
    [InlineData("run cut short")]
    [InlineData("run oversized")]
    [InlineData("run linked")]
    [InlineData("run unlisted")]
    [InlineData("manifest cut short")]
    [InlineData("manifest hostile")]
    public void A_disturbed_cloud_costs_no_run_and_leads_no_write_elsewhere(string disturbance)
    {
        Play(Desktop, pears: 1);
        string outside = Path.Combine(Folder, "outside.save");
        File.Copy(SaveOf(Desktop), outside);
        string before = File.ReadAllText(outside);

        switch (disturbance)
        {
            case "gone": Directory.Move(Cloud, Cloud + "-away"); break;
            case "read-only": Disk.Current = new FaultyDisk(IsWriteToCloud); break;
            case "run cut short": Edit(CloudRun, static text => text[..(text.Length / 2)]); break;
            case "run oversized": SetLength(CloudRun, 1L << 31); break;
            case "run linked": PlantLinks(outside); break;
            case "run unlisted": File.WriteAllText(CloudManifest, """{"entries":[]}"""); break;
            case "manifest cut short": Edit(CloudManifest, static text => text[..(text.Length / 2)]); break;
            case "manifest hostile": File.WriteAllText(CloudManifest, WriteHostileManifest()); break;
        }
        string[] folders = Directory.GetFileSystemEntries(Folder);

        using (var game = Launch(Desktop).UntilIn("MainMenu"))
        {
            Assert.Equal((1, false), (Pears, Alert.IsOpen));
            PlayOn(game, 2);
            Assert.False(Alert.IsOpen);
        }

        Assert.Equal(folders, Directory.GetFileSystemEntries(Folder));
        Assert.Equal(before, File.ReadAllText(outside));
        AssertPlayed(Desktop, 2, hasCloud: false);

        // The next save has repaired what could be repaired.
        bool isOutOfReach = disturbance is "gone" or "read-only";
        if (!isOutOfReach) AssertPlayed(Laptop, 2);

        static void SetLength(string path, long length)
        {
            using var file = File.OpenWrite(path);
            file.SetLength(length);
        }

        void PlantLinks(string target)
        {
            File.Delete(CloudRun);
            foreach (string slot in new[] { CloudRun, CloudManifest }) File.CreateSymbolicLink(slot + ".new", target);
            File.CreateSymbolicLink(CloudRun, target);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_deleted_run_leaves_the_cloud_as_soon_as_that_can_be_reached(bool isReachable)
    {
        Play(Desktop, pears: 1);
        if (!isReachable) Directory.Move(Cloud, Cloud + "-away");
        using (var game = Launch(Desktop).UntilIn("MainMenu"))
        {
            var deletion = SaveManager.DeleteSave(1);
            game.Until(() => deletion is { IsCompletedSuccessfully: true, Result: true });
        }

        if (!isReachable) Directory.Move(Cloud + "-away", Cloud);
        foreach (string machine in new[] { Desktop, Laptop })
        {
            using var game = Launch(machine).UntilIn("MainMenu");
            Assert.False(SaveManager.HasAnySave);
        }
        Assert.False(File.Exists(CloudRun));
    }

    [Fact]
    public void A_damaged_run_is_fetched_from_the_cloud()
    {
        Play(Desktop, pears: 1);
        foreach (string path in new[] { SaveOf(Desktop), BackupOf(Desktop) }) Edit(path, static text => text[..100]);

        AssertPlayed(Desktop, 1);
        Assert.Equal(2, ReadPreservedFiles().Length);
    }

    [Fact]
    public void The_cloud_holds_the_runs_and_a_manifest_but_no_settings()
    {
        Play(Desktop, pears: 1);

        string save = File.ReadAllText(SaveOf(Desktop));
        string entry = Regex.Match(save, @"""secondsPlayed"": \d+").Value;
        entry = $$"""{"fileName":"Saves/ReleaseSave.save",{{entry.Replace(" ", "")}}}""";
        Assert.Equal($$"""{"entries":[{{entry}}]}""", File.ReadAllText(CloudManifest));
        Assert.StartsWith("COMPRESSED: ", File.ReadAllText(CloudRun));
        Assert.Equal([CloudRun, CloudManifest], Directory.GetFiles(Cloud).Order(StringComparer.Ordinal));

        string localManifest = File.ReadAllText(Path.Combine(Folder, Desktop, "local_save_manifest.json"));
        Assert.Contains(entry, Regex.Replace(localManifest, @"\s", ""));
    }

    void EditCloudRun(Func<string, string> change) =>
        Edit(CloudRun, text => StringCompression.Compress(change(StringCompression.Decompress(text))));

    bool IsWriteToCloud(FileCall call) =>
        call.Method != nameof(Disk.Read) && call.Path.StartsWith(Cloud, StringComparison.Ordinal);

    /// <summary>Returns a manifest that names files outside the saves folder, and fills their slots.</summary>
    string WriteHostileManifest()
    {
        string[] names =
        [
            "../outside.save", "Saves/../../outside.save", $"{Folder}/outside.save", "Saves/Extra.save",
            "abcdefg.settings", "prefs.json", "",
        ];
        foreach (string name in names)
        {
            string slot = name.Replace('/', '_').Replace('.', '_');
            if (slot != "") File.Copy(CloudRun, Path.Combine(Cloud, slot), overwrite: true);
        }
        var entries = names.Select(static name => new { fileName = name, secondsPlayed = 1 });
        return JsonSerializer.Serialize(new { entries });
    }

    string SaveOf(string machine) => Path.Combine(Folder, machine, "Saves/ReleaseSave.save");
    string BackupOf(string machine) => Path.Combine(Folder, machine, "Backup/Saves/ReleaseSave.save");

    void Play(string machine, int pears, bool hasCloud = true)
    {
        using var game = Launch(machine, hasCloud).UntilIn("MainMenu");
        PlayOn(game, pears);
    }

    /// <summary>Plays slot 1 for a second, and saves it with the given number of pears.</summary>
    static void PlayOn(GameHost game, int pears)
    {
        game.Click("Slot_1").UntilIn("Map").Play(1.1f);
        Pears = pears;
        Save(game);
    }

    /// <summary>Asserts that a machine starts without a question, and with the given number of pears.</summary>
    void AssertPlayed(string machine, int pears, bool hasCloud = true)
    {
        using var game = Launch(machine, hasCloud).UntilIn("MainMenu");
        Assert.Equal((pears, false), (Pears, Alert.IsOpen));
    }

    /// <summary>Starts the game on a machine, on which the player has chosen the cloud folder or none.</summary>
    GameHost Launch(string machine, bool hasCloud = true)
    {
        string data = Path.Combine(Folder, machine);
        Directory.CreateDirectory(data);
        var preferences = new Dictionary<string, string> { ["cloud_folder"] = hasCloud ? Cloud : "" };
        File.WriteAllText(Path.Combine(data, "prefs.json"), JsonSerializer.Serialize(preferences));
        return new(data);
    }
}
