/*
 * Plays the real game on a temporary folder, damages or blocks its files between or during runs,
 * and checks which state the next start loads and what the player is told. Play and Start come
 * from the base class, and the number of pears identifies a saved state. Each game must be
 * disposed before the next one opens the folder, hence the using blocks around first runs.
 * Obstruct makes writes fail through the temporary file, so the save that is already there stays
 * readable.
 */
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests that no run is lost when files are unreadable or cannot be written, and that the player is told.
/// </summary>
public sealed class SaveSafetyTests : SaveFolderTest
{
    /// <summary>
    /// Makes saving fail by an exception from an object of the run, where Obstruct makes it fail at
    /// the disk.
    /// </summary>
    sealed class Unsavable : Saveable
    {
        protected override void OnPreSave() => throw new InvalidOperationException("on purpose");
    }

    [Theory]
    [InlineData("nothing", 2, null)]
    [InlineData("file cut short", 2, null)]
    [InlineData("file empty", 2, null)]
    [InlineData("file gone", 2, null)]
    [InlineData("both cut short", 1, "An older copy")]
    [InlineData("both from a later version", 1, "An older copy")]
    [InlineData("all cut short", 0, "A new shop begins")]
    [InlineData("all from a later version", 0, "A new shop begins")]
    public void The_newest_state_that_can_be_read_is_played(string harm, int pears, string? message)
    {
        // After two runs the main file and the backup both hold 2 pears and the archive holds the
        // state with 1. Damage to the main file alone is therefore made good silently, damage to
        // both costs one run, and damage to all leaves 0.
        Play(1);
        Play(2);
        // The first four characters choose the files, which is why "all " includes its blank.
        // "nothing" matches none of them and harms no file.
        string[] harmed = harm[..4] switch
        {
            "file" => [MainFile],
            "both" => [MainFile, BackupFile],
            "all " => [MainFile, BackupFile, .. ArchivedFiles],
            _ => [],
        };
        foreach (string path in harmed)
        {
            switch (harm.Split(' ')[^1])
            {
                case "gone": File.Delete(path); break;
                // Renaming the class in the text leaves a name that this game does not know, as a
                // later version might.
                case "version": Edit(path, static text => text.Replace(".GameState", ".Tomorrow")); break;
                case "short": Edit(path, static text => text[..(text.Length / 2)]); break;
                default: File.WriteAllText(path, ""); break;
            }
        }

        using var game = Start();
        Assert.Equal(pears, Pears);
        Assert.Equal(message is not null, Alert.IsOpen);
        if (message is not null) Assert.True(IsShown(message));
    }

    [Theory]
    [InlineData("{\"id\": 1, \"_saveStr")]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("COMPRESSED: !")]
    [InlineData("""{"_saveStringDict": {"keyData": ["Gameplay.GameState"], "valueData": ["null"]}}""")]
    [InlineData("""{"_saveStringDict": {"keyData": ["Gameplay.Tomorrow"], "valueData": ["{}"]}}""")]
    public void An_unreadable_save_is_reported_and_kept_when_its_slot_is_used_again(string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(MainFile)!);
        File.WriteAllText(MainFile, text);
        using (var game = Start().Click("Close"))
        {
            Assert.True(IsShown("The old save cannot be read"));
            // Entering the slot must not touch the unreadable file yet; it is moved aside only
            // when the run is saved on leaving.
            game.Click("Slot_1").UntilIn("Map").Click("Close");
            Assert.Equal(text, File.ReadAllText(MainFile));
            game.Click("Escape").Click("Menu_To_Menu").UntilIn("MainMenu");
        }
        Play(1);
        // Just one preserved file is expected although the slot has been saved twice, since the
        // second save replaces a readable one.
        Assert.Equal([text], ReadPreservedFiles());
    }

    [Fact]
    public void When_saving_fails_the_player_decides_and_the_last_save_stays()
    {
        Play(1);
        using var game = Start().Click("Slot_1").UntilIn("Map");
        Pears = 2;
        Obstruct(MainFile, BackupFile);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => Alert.IsOpen);
        // Waiting for the alert to close and open again proves that the retry ran and failed anew.
        // Waiting only for an open alert would be satisfied by the first one.
        game.Click("Try again").Until(() => !Alert.IsOpen).Until(() => Alert.IsOpen);
        Assert.True(SceneLoader.IsCurrentScene("Map"));
        game.Click("Go on without saving").UntilIn("MainMenu");
        // The 2 existed only in memory. Returning to the menu loads the last save, which still
        // holds 1.
        Assert.Equal(1, Pears);
    }

    [Fact]
    public void A_retry_saves_the_state_in_which_the_map_was_left()
    {
        using (var game = Start().Click("Slot_1").UntilIn("Map"))
        {
            Pears = 2;
            Obstruct(MainFile);             // the backup alone is not enough
            _ = SceneLoader.LoadScene("Harbour");
            game.UntilIn("Harbour").Until(() => Alert.IsOpen);
            // This change comes after the map was left and must not reach the file: the retry
            // writes the state staged at that moment, with 2 pears.
            Pears = 3;
            Directory.Delete(TemporaryOf(MainFile));
            game.Click("Try again").Until(() => File.Exists(MainFile));
        }
        using var next = Start();
        Assert.Equal(2, Pears);
    }

    [Fact]
    public void An_exception_while_saving_does_not_keep_the_player_from_leaving()
    {
        using var game = Start().Click("Slot_1").UntilIn("Map");
        // Once added to the run, the object throws from OnPreSave whenever the run is saved.
        GameSave.Instance!.GetOrAddSavable<Unsavable>();
        game.Click("Escape").Click("Menu_To_Menu").Until(() => Alert.IsOpen);
        game.Click("Go on without saving").UntilIn("MainMenu");
    }

    [Fact]
    public void Two_saves_at_once_leave_the_later_state()
    {
        using (var game = Start().Click("Slot_1").UntilIn("Map"))
        {
            // None of these saves is awaited, so they overlap, and each has to take the state at
            // the time of its call. The last one staged 20; the 99 set afterwards is not staged
            // and must not appear. Ending the game has to let the pending writes finish.
            for (int pears = 1; pears <= 20; pears++)
            {
                Pears = pears;
                _ = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            }
            Pears = 99;
        }
        using var next = Start();
        Assert.Equal(20, Pears);
    }

    [Fact]
    public void The_hours_for_which_the_machine_slept_do_not_count_as_played()
    {
        using var game = Start().Click("Slot_1").UntilIn("Map");
        int start = GameSave.Instance!.Capture().secondsPlayed;

        game.Play(10);
        // One frame of 3600 seconds stands for the sleep. Only the ten seconds played before it
        // may count, with one second of tolerance either way.
        Frame.Step(seconds: 3600);

        Assert.InRange(GameSave.Instance.Capture().secondsPlayed - start, 9, 11);
    }

    [Fact]
    public void A_clock_that_was_set_back_does_not_bring_old_days_back()
    {
        Play(1);
        // ToBinary of a local time can be negative, so the pattern below allows a minus sign.
        long tomorrow = DateTime.Now.AddDays(1).ToBinary();
        foreach (string path in (string[])[MainFile, BackupFile])
        {
            // The checksum has to be appended anew after the edit, or the file would be judged
            // damaged instead of merely dated tomorrow.
            Edit(path, text => JsonChecksum.Append(Regex.Replace(text, @"(?<=""lastEdited"": )-?\d+", $"{tomorrow}")));
        }
        Play(2);
        Play(3);
        using var game = Start();
        Assert.Equal(3, Pears);
    }

    [Fact]
    public void A_clock_that_was_ahead_does_not_fill_the_archive_for_ever()
    {
        Play(1);
        Play(2);
        string copy = Assert.Single(ArchivedFiles);
        // The five copies carry a stamp that begins with 9 and so seem newer than any archive made
        // now. The next two runs archive states 2 and 3, and together with state 1 these three
        // must stay despite the copies.
        for (int digit = 0; digit < 5; digit++) File.Copy(copy, copy.Replace("_1_2", $"_1_9{digit}"));

        Play(3);
        Play(4);
        Assert.Equal(3, ArchivedFiles.Count(static path => !path.Contains("_1_9")));
    }

    [Fact]
    public void A_save_that_is_a_link_stays_one()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "a player may not create links there");
        Play(1);
        string target = Path.Combine(Folder, "elsewhere.save");
        File.Move(MainFile, target);
        File.CreateSymbolicLink(MainFile, target);

        Play(2);
        // Replacing the link itself by a new file would lose LinkTarget. The comparison with the
        // backup shows that the new state reached the target.
        Assert.Equal(target, new FileInfo(MainFile).LinkTarget);
        Assert.Equal(File.ReadAllText(BackupFile), File.ReadAllText(target));
    }

    [Fact]
    public void A_second_game_says_that_one_is_open_and_leaves_its_files_alone()
    {
        Directory.CreateDirectory(Folder);
        // Holding this file open without sharing is how another running game looks. The host is
        // created directly, because Start would wait for a main menu that does not come.
        using (new FileStream(Path.Combine(Folder, "in-use"), FileMode.Create, FileAccess.Write, FileShare.None))
        {
            using var game = new GameHost(Folder);
            game.Until(() => Alert.IsOpen);
            Assert.False(GameInitializerManaged.initialized);
            Assert.Contains(World.GetAll<Label>(activeOnly: true),
                static label => label.ShownText.StartsWith("The game seems to be open", StringComparison.Ordinal));
        }
        // With the lock released, the same folder can be played as usual.
        Play(1);
    }

    [Fact]
    public void Without_a_place_to_write_the_game_says_so_and_can_be_played_all_the_same()
    {
        // A file stands where a parent folder is needed, so no folder can be created below it.
        File.WriteAllText(Path.Combine(Folder, "file"), "");
        using var game = new GameHost(Path.Combine(Folder, "file", "folder"));
        game.UntilIn("MainMenu");
        Assert.True(IsShown("The game cannot save."));
        game.Click("Close").Click("Slot_1").UntilIn("Map");
    }

    [Fact]
    public void Runs_of_a_demo_come_last_and_a_deleted_run_stays_away()
    {
        Play(1);
        foreach (var (id, version) in new[] { (2, "0.1 Demo"), (3, "0.1 NewDemo") })
        {
            // Both demo runs are dated tomorrow, so choosing by date alone would prefer them to
            // slot 1. Of the two versions only "0.1 NewDemo" counts as an available save.
            var demo = new GameSave { id = id, gameVersion = version, lastEdited = DateTime.Now.AddDays(1).ToBinary() };
            demo.WithObjects([new GameState()]);
            File.WriteAllText(Path.Combine(Folder, $"Saves/Save{id}.save"), demo.ToText());
        }

        using (var game = Start())
        {
            Assert.Equal(1, GameSave.Instance!.id);
            Assert.Equal((false, true), (SaveManager.HasSlotAvailableSave(2), SaveManager.HasSlotAvailableSave(3)));
            var deletion = SaveManager.DeleteSave(3);
            game.Until(() => deletion.IsCompleted);
        }
        // A second start shows that no other copy brings the deleted run back.
        using var next = Start();
        Assert.False(SaveManager.HasSlotAvailableSave(3));
    }

    /// <summary>Returns the path of the temporary file through which a file is written.</summary>
    static string TemporaryOf(string path) => path + ".new";

    /// <summary>Makes every write of the given files fail.</summary>
    static void Obstruct(params string[] paths)
    {
        // A folder at the temporary path keeps a file from being opened there. Deleting that
        // folder lifts the obstruction.
        foreach (string path in paths) Directory.CreateDirectory(TemporaryOf(path));
    }
}
