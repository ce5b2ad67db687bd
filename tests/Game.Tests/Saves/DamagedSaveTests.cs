/*
 * These tests play a run so that the player folder holds a main file and a backup, change the
 * files on disk directly, and start the game again to see which state comes up, what the player is
 * told and which files are preserved. The number of pears and the money tell the copies apart: one
 * `Play(1)` leaves 1 and 20. An edit alone leaves a checksum that no longer matches,
 * `JsonChecksum.Append` makes a matching one for the altered text, and `RemoveChecksums` takes it
 * away. Files are edited only while no game is running, and preserved files are counted after a
 * save.
 */
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests which copy of a save or of the settings is loaded when some of them are not what was written.
/// </summary>
public sealed class DamagedSaveTests : SaveFolderTest
{
    const string Altered = "damaged or was changed";
    const string OlderCopy = "An older copy";

    /// <summary>
    /// Saved along with the ordinary objects, this makes a copy fail during loading even though its
    /// text and checksum are in order.
    /// </summary>
    sealed class FailingHook : Saveable
    {
        /// <summary>
        /// Selects the one hook that throws: `OnPreLoad` if true, `OnPostLoad` if false.
        /// </summary>
        public bool failsEarly;

        protected override void OnPreLoad()
        {
            if (failsEarly) throw new InvalidOperationException("on purpose");
        }

        protected override void OnPostLoad()
        {
            if (!failsEarly) throw new InvalidOperationException("on purpose");
        }
    }

    /// <summary>A pattern in the text of a save and its replacement: values that no run can be played with.</summary>
    public static TheoryData<string, string> ImpossibleValues { get; } = new()
    {
        { @"season\\"":1", @"season\"":-1" },
        { @"season\\"":1", @"season\"":4" },
        { @"""season"": 1", @"""season"": 4" },
        { @"(?<=Day\\"":\{[^{}]*year\\"":)0", "-1" },
        { @"(?<=intDictionary\\"":)\{.*?\}", "null" },
        { @"(?<=HashDictionary\\"":\{\\""keyData\\"":)\[.*?\]\}", @"[5],\""valueData\"":[null]}" },
        { @"(?<=""lastEdited"": )-?\d+", $"{DateTime.MaxValue.Ticks}" },
        { @"(?<=""lastEdited"": )-?\d+", $"{long.MaxValue}" },
        { @"""id"": 1", @"""id"": 2" },
    };

    static int Money => Inventory.Instance.money;

    /// <summary>
    /// In the first two rows the checksum gives the change away. The last two have none, so a
    /// renamed key must be noticed by itself. A changed amount without checksums is a different
    /// case, as both copies then look sound: see
    /// `Two_copies_without_checksums_that_disagree_are_reported_and_both_kept`.
    /// </summary>
    [Theory]
    [InlineData("money", "monex", true)]
    [InlineData(":20}", ":900}", true)]
    [InlineData("money", "monex", false)]
    [InlineData("valueData\\", "valueDatb\\", false)]
    public void A_changed_main_file_loses_to_the_backup_and_is_kept(string old, string changed, bool hasChecksums)
    {
        Play(1);
        if (!hasChecksums) RemoveChecksums();
        Edit(MainFile, text => text.Replace(old, changed));
        // Read before the game starts, because the save below replaces the main file and the text
        // could then no longer be compared.
        string damaged = File.ReadAllText(MainFile);

        using var game = Start();
        Assert.Equal((1, 20, false), (Pears, Money, Alert.IsOpen));
        Save(game);
        Assert.Contains(damaged, ReadPreservedFiles());
    }

    /// <summary>
    /// With a cut of 66 the main file is left as well-formed text with no trace of a checksum,
    /// while the backup still has its own. The 900 must lose even then, or cutting off the line
    /// would be enough to get a changed amount accepted.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    [InlineData(66)]        // all of the checksum line
    public void A_changed_main_file_loses_even_if_its_checksum_is_cut_off(int cut)
    {
        Play(1);
        Edit(MainFile, text => text.Replace(":20}", ":900}")[..^cut]);

        using var game = Start();
        Assert.Equal(20, Money);
    }

    /// <summary>
    /// Only a check of the values themselves can reject these copies. Both are altered, so neither
    /// can stand in for the other and the game has to go back to the state before them, with 1 pear
    /// instead of 2.
    /// </summary>
    [Theory]
    [MemberData(nameof(ImpossibleValues))]
    public void Impossible_values_lose_to_an_older_copy_despite_a_correct_checksum(string pattern, string value)
    {
        Play(1);
        using (var earlier = Start())
        {
            Pears = 2;
            OccurrenceManager.Instance.SetOccured(5);
            Save(earlier);
        }
        // The checksum is appended after the replacement so that it covers the altered text.
        // `Regex.Replace` returns the text as it is if nothing matches, so the patterns must
        // follow any change to the save format.
        EditBothCopies(text => JsonChecksum.Append(Regex.Replace(text, pattern, value)));

        using var game = Start();
        // The id is compared because the last row changes it to 2, which would no longer fit slot
        // 1.
        Assert.Equal((1, 1, true), (GameSave.Instance!.id, Pears, IsShown(OlderCopy)));
        Save(game.Click("Close"));
        Assert.False(Alert.IsOpen);
        Assert.Equal(2, ReadPreservedFiles().Length);
    }

    /// <summary>
    /// The faults show only once the objects are being loaded, after the text has been read. By
    /// then parts of the rejected copy may already be in use, which is why the test also looks at
    /// the date and the sales count.
    /// </summary>
    [Theory]
    [InlineData("no game state")]
    [InlineData("OnPreLoad throws")]
    [InlineData("OnPostLoad throws")]
    public void A_newer_save_that_cannot_be_loaded_whole_loses_to_the_backup(string fault)
    {
        Play(1);
        Saveable[] objects = fault == "no game state"
            ? [new Inventory()]
            : [new GameState(), new Inventory(), new FailingHook { failsEarly = fault == "OnPreLoad throws" }];
        // An hour ahead of the clock, this copy is newer than the backup, so age speaks for it and
        // only the failed load against it.
        var newer = new GameSave { lastEdited = DateTime.Now.AddHours(1).ToBinary() }.WithObjects(objects);
        File.WriteAllText(MainFile, JsonChecksum.Append(newer.ToText()));

        using var game = Start();
        Assert.Equal((1, 20, true), (Pears, Money, IsShown(OlderCopy)));
        // A rejected copy has a date of its own; `Date.Today` must be the very object of the state
        // that was kept.
        Assert.Same(GameState.Instance.currentDate, Date.Today);

        // The rejected copy must have stopped counting sales.
        Inventory.Instance.SellBook(Genre.Crime, 1, out _);
        Assert.Equal(1, GameState.GetInt(GameState.BooksSoldTotalName));
    }

    /// <summary>
    /// After a single `Play(1)` there is no older state to go back to, so the changed one is
    /// played, with a warning, instead of losing the run.
    /// </summary>
    [Fact]
    public void If_every_copy_is_changed_the_player_is_told_and_all_are_kept()
    {
        Play(1);
        EditBothCopies(static text => text.Replace(":20}", ":900}"));
        string changed = File.ReadAllText(MainFile);

        using (var game = Start())
        {
            Assert.Equal((900, true), (Money, IsShown(Altered)));
            Save(game.Click("Close"));
        }
        Assert.Equal([changed, changed], ReadPreservedFiles());

        // The save has written the 900 with a checksum that matches, so the second start has
        // nothing to report.
        using var next = Start();
        Assert.Equal((900, false), (Money, Alert.IsOpen));
    }

    /// <summary>
    /// The replacement leaves the old checksum in place, hence the warning. The run is still
    /// played, as it has no older copy, and the menu must cope with a number that is no valid time.
    /// </summary>
    [Fact]
    public void A_slot_whose_save_time_is_impossible_shows_no_time()
    {
        Play(1);
        EditBothCopies(static text => Regex.Replace(text, @"(?<=""lastEdited"": )-?\d+", $"{long.MaxValue}"));

        using var game = Start();
        Assert.Equal((1, true, false), (Pears, IsShown(Altered), IsShown("Last opened")));
    }

    /// <summary>
    /// Both texts are well formed, one with 20 and one with 900, and nothing tells which is right.
    /// The game therefore has to speak up and keep both.
    /// </summary>
    [Fact]
    public void Two_copies_without_checksums_that_disagree_are_reported_and_both_kept()
    {
        Play(1);
        RemoveChecksums();
        Edit(MainFile, static text => text.Replace(":20}", ":900}"));

        using var game = Start();
        Assert.True(IsShown(Altered));
        Save(game.Click("Close"));
        Assert.Equal(2, ReadPreservedFiles().Length);
    }

    /// <summary>
    /// The first start is closed without a save, which shows that a start by itself does not turn
    /// such a file into one that is reported next time.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sound_save_without_a_checksum_loads_quietly_at_every_start(bool hasBackup)
    {
        Play(1);
        RemoveChecksums();
        if (!hasBackup) File.Delete(BackupFile);
        Start().Dispose();

        using var game = Start();
        Assert.Equal((1, false), (Pears, Alert.IsOpen));
        Save(game);
        Assert.Empty(ReadPreservedFiles());
    }

    /// <summary>
    /// The premade file has no checksum but a later time than the run, and 7 pears to recognise it
    /// by. The old text is taken from the backup, since the main file is overwritten.
    /// </summary>
    [Fact]
    public void A_newer_premade_save_is_played_and_the_run_that_it_replaces_is_kept()
    {
        Play(1);
        string replaced = File.ReadAllText(BackupFile);
        var premade = new GameSave { lastEdited = DateTime.Now.ToBinary() };
        premade.WithObjects([new GameState { intDictionary = { ["Pears"] = 7 } }]);
        File.WriteAllText(MainFile, premade.ToText());

        using var game = Start();
        Assert.Equal(7, Pears);
        Save(game.Click("Close"));
        Assert.Contains(replaced, ReadPreservedFiles());
    }

    /// <summary>
    /// `40 &lt;&lt; 20` is 41,943,040 spaces, which compress to a small file. The limit must thus
    /// apply to the expanded text, not to the size on disk. Slot 3 is then marked as broken while
    /// slot 1 loads as usual.
    /// </summary>
    [Fact]
    public void A_file_that_expands_beyond_the_size_limit_costs_only_its_own_slot()
    {
        Play(1);
        string padded = new GameSave { id = 3 }.WithObjects([new GameState()]).ToText() + new string(' ', 40 << 20);
        File.WriteAllText(Path.Combine(Folder, GameSave.ToSaveFile(3)), StringCompression.Compress(padded));

        using var game = Start();
        Assert.Equal((1, true), (Pears, SaveManager.HasBrokenSave(3)));
    }

    /// <summary>
    /// The saved volume is 0.25 and damage turns it into 0.35. If only the main file is hit, the
    /// backup restores 0.25 quietly; if both are, 0.35 is used and reported. The third row damages
    /// `prefs.json` instead, and the settings must not suffer from that.
    /// </summary>
    [Theory]
    [InlineData("main file", 0.25f, false)]
    [InlineData("both copies", 0.35f, true)]
    [InlineData("device id", 0.25f, false)]
    public void Damage_to_the_settings_is_made_good_or_reported(string damaged, float volume, bool isReported)
    {
        using (Start())
        {
            SettingID.MasterVolume.TrySetValue(0.25f);
            _ = SettingsManager.Instance!.Save();
        }

        // The backups lie in a subfolder, so searching all directories reaches both copies and
        // searching the top one spares the backup.
        var depth = damaged == "both copies" ? SearchOption.AllDirectories : SearchOption.TopDirectoryOnly;
        foreach (string path in Directory.GetFiles(Folder, damaged == "device id" ? "prefs.json" : "*.settings", depth))
        {
            Edit(path, static text => text.Replace("0.25", "0.35").Replace("device_id", "device_ie"));
        }

        using var game = Start();
        Assert.Equal((volume, isReported), (SettingID.MasterVolume.GetValue(0f), IsShown(Altered)));
    }

    /// <summary>
    /// Neither copy has a checksum here, so the misspelt name alone must decide against the main
    /// file. `Single` also makes the test fail if the folder holds more than one settings file.
    /// </summary>
    [Fact]
    public void Settings_without_a_checksum_lose_to_their_backup_if_a_name_in_them_is_changed()
    {
        using (Start())
        {
            SettingID.MasterVolume.TrySetValue(0.25f);
            _ = SettingsManager.Instance!.Save();
        }

        string main = Directory.GetFiles(Folder, "*.settings").Single();
        Edit(Path.Combine(Folder, "Backup", Path.GetFileName(main)), static text => text.TrimEnd());
        Edit(main, static text => text.Replace("savedValue", "savedValud").TrimEnd());

        using var game = Start();
        Assert.Equal((0.25f, false), (SettingID.MasterVolume.GetValue(0f), Alert.IsOpen));
    }

    void EditBothCopies(Func<string, string> change)
    {
        Edit(MainFile, change);
        Edit(BackupFile, change);
    }

    /// <summary>
    /// Trimming is enough because the checksum is white space at the end of the text.
    /// </summary>
    void RemoveChecksums() => EditBothCopies(static text => text.TrimEnd());
}
