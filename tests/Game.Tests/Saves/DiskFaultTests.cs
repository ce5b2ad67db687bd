/*
 * These tests put a `FaultyDisk` in `Disk.Current`, which asks a predicate about each file call
 * and fails those for which it returns true. When the fault is set matters: before `Start` it hits
 * the loading, after it only what the running game does next. A fault lasts until its game is
 * disposed, so a second `Start` reads with a working disk what was really left behind.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the game does and tells the player when file system calls fail.</summary>
public sealed class DiskFaultTests : SaveFolderTest
{
    /// <summary>
    /// The first three methods fail before the new text has taken the place of the old, so the next
    /// start finds 1 pear. When `SyncFolder` fails the rename is done and 2 are found, but the
    /// player is warned all the same.
    /// </summary>
    [Theory]
    [InlineData(nameof(Disk.Write), 1)]
    [InlineData(nameof(Disk.Sync), 1)]
    [InlineData(nameof(Disk.Rename), 1)]
    [InlineData(nameof(Disk.SyncFolder), 2)]        // the new text is in place, but a power cut could undo that
    public void A_save_that_may_not_have_reached_the_disk_is_reported(string method, int pearsAfterwards)
    {
        Play(1);
        using (var game = Start())
        {
            Pears = 2;
            Fail(method);
            Save(game);
            Assert.True(IsShown("could not be saved"));
        }

        using var next = Start();
        Assert.Equal(pearsAfterwards, Pears);
    }

    /// <summary>
    /// Nothing is saved by the test itself, so the game has to try a write during its start to
    /// notice this.
    /// </summary>
    [Fact]
    public void A_full_disk_is_reported_at_the_start()
    {
        Fail(nameof(Disk.Write));
        using var game = Start();
        Assert.True(IsShown("The game cannot save."));
    }

    /// <summary>
    /// Reading still works, so the run can be opened under its known file name. Offering a new shop
    /// here would suggest that the run is gone.
    /// </summary>
    [Fact]
    public void A_folder_that_cannot_be_listed_is_reported_and_its_run_is_found_by_name()
    {
        Play(1);
        Fail(nameof(Disk.List));

        using var game = Start();
        Assert.Equal((1, true), (Pears, IsShown("or one of its copies cannot be read")));
        Assert.True(IsShown("The saves folder cannot be read"));
        Assert.False(IsShown("Start a new shop"));
    }

    [Fact]
    public void A_new_game_does_not_overwrite_files_that_could_not_be_read()
    {
        Play(1);
        string run = File.ReadAllText(MainFile);
        string preferences = File.ReadAllText(Path.Combine(Folder, "prefs.json"));
        Fail(nameof(Disk.List), nameof(Disk.Read));

        using var game = Start();
        // Two messages are open one after the other, and both must be closed before the game can
        // be used.
        game.Click("Close").Click("Close");
        Assert.False(IsShown("The old save"));      // the game cannot know which slots have one

        // The disk works again while the game still runs, so this save could overwrite files that
        // it never managed to read. The old run must be preserved first and the preferences left
        // alone.
        Disk.Current = new();
        Save(game);
        Assert.Contains(run, ReadPreservedFiles());
        Assert.Equal(preferences, File.ReadAllText(Path.Combine(Folder, "prefs.json")));
    }

    [Fact]
    public void An_archive_that_cannot_be_listed_is_not_written_to()
    {
        Play(1);
        Fail(nameof(Disk.List));

        Start().Dispose();
        Assert.False(Directory.Exists(Path.Combine(Folder, "Archive")));
    }

    /// <summary>
    /// Two plays leave an older state besides the newest. A deletion that stops halfway must not
    /// remove the newest and let the older one, with 1 pear, come back.
    /// </summary>
    [Theory]
    [InlineData(nameof(Disk.List))]
    [InlineData(nameof(Disk.Delete))]
    [InlineData(nameof(Disk.SyncFolder))]
    public void A_failed_deletion_is_reported_and_leaves_the_newest_state(string method)
    {
        Play(1);
        Play(2);
        using (var game = Start())
        {
            Fail(method);
            game.Click("Delete_1").Play(0.3f).Click("Delete");
            // Waiting for either outcome lets a deletion that wrongly succeeds fail at the
            // assertion below instead of being waited for.
            game.Until(static () => Alert.IsOpen || GameResetter.isReloading);
            Assert.True(IsShown("could not be deleted"));
        }

        using var next = Start();
        Assert.Equal(2, Pears);
    }

    [Fact]
    public void A_file_that_is_gone_already_cannot_fail_the_deletion()
    {
        Play(1);
        using var game = Start();
        var deletions = new HashSet<FileCall>();
        // `Add` returns false for a call that is already in the set, so the first deletion of a
        // file succeeds and a repeated one fails.
        Disk.Current = new FaultyDisk(call => call.Method == nameof(Disk.Delete) && !deletions.Add(call));
        var deletion = SaveManager.DeleteSave(1);
        game.Until(() => deletion is { IsCompletedSuccessfully: true, Result: true });
        Assert.False(File.Exists(MainFile));
    }

    [Fact]
    public void A_run_that_is_being_deleted_can_no_longer_be_opened()
    {
        Play(1);
        using var game = Start();
        using var mayDelete = new ManualResetEventSlim();
        // The deletion is held inside its file call while the game goes on playing frames. It must
        // therefore not run on the thread that plays them, or this test would hang.
        Disk.Current = new FaultyDisk(call =>
        {
            if (call.Method == nameof(Disk.Delete)) mayDelete.Wait();
            return false;
        });

        game.Click("Delete_1").Play(0.3f).Click("Delete").Play(1).Click("Slot_1").Play(1);
        Assert.Equal("MainMenu", SceneLoader.CurrentGameSceneAddress);

        // Without this the deletion would wait forever and the menu would never be reloaded.
        mayDelete.Set();
        game.Until(static () => GameResetter.isReloading).UntilIn("MainMenu");
        Assert.False(SaveManager.HasSlotAvailableSave(1));
    }

    /// <summary>Makes all calls of the given <see cref="Disk"/> methods fail until the game ends.</summary>
    static void Fail(params string[] methods) => Disk.Current = new FaultyDisk(call => methods.Contains(call.Method));
}
