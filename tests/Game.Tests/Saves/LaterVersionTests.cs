/*
 * A run counts as later by the version written in it, and the game must then neither play it, nor
 * replace it with an older copy, nor write to its files. The first test stages this by editing
 * saves on disk and clicking through the menu; the second checks the comparison of versions alone.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the game leaves alone what a later version of it has saved.</summary>
public sealed class LaterVersionTests : SaveFolderTest
{
    /// <summary>
    /// With one later run, slot 2 is free and a new run can be saved beside it. With `SAVE_COUNT`
    /// of them no slot is free, and the menu still has to open.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(SaveManager.SAVE_COUNT)]
    public void A_run_of_a_later_version_stays_as_it_is_until_the_game_is_updated(int laterRuns)
    {
        Play(1);
        Play(2);        // so that the archive has an older copy, which must not be played in its place
        Edit(MainFile, AsLaterVersion);
        File.Copy(MainFile, BackupFile, overwrite: true);
        string later = File.ReadAllText(MainFile);
        for (int slot = 2; slot <= laterRuns; slot++)
        {
            // The id has to match the slot, and the checksum is made after that change so that the
            // copy is refused for its version and not as damaged.
            string text = JsonChecksum.Append(later.Replace("\"id\": 1", $"\"id\": {slot}"));
            File.WriteAllText(Path.Combine(Folder, GameSave.ToSaveFile(slot)), text);
        }

        using (var game = Start())
        {
            Assert.True(IsShown("Your shop (Monday, 1 Summer, year 1) was last saved by a later version"));
            game.Click("Close").Click("Slot_1").Until(static () => Alert.IsOpen).Click("Close").Play(1);
            // No pears means that neither the later run nor the archived copy was loaded.
            Assert.Equal((true, 0), (SceneLoader.IsCurrentScene("MainMenu"), Pears));

            if (laterRuns == 1) Save(game.Click("Slot_2").UntilIn("Map"));
        }

        Assert.Equal((later, later), (File.ReadAllText(MainFile), File.ReadAllText(BackupFile)));
        Assert.Empty(ReadPreservedFiles());
    }

    /// <summary>
    /// If the game were 0.4.2, the rows would give 0.4.2, 0.4.3, 0.5.2 and 0.3.11, of which only
    /// 0.5.2 is later. `Version` rejects negative numbers, so the last row needs a second number of
    /// at least 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(0, 1, false)]
    [InlineData(1, 0, true)]
    [InlineData(-1, 9, false)]
    public void Only_the_first_two_numbers_of_a_version_tell_whether_it_is_later(int minor, int build, bool isLater)
    {
        var own = Version.Parse(GameDefinition.Current.Version);
        var version = new Version(own.Major, own.Minor + minor, own.Build + build);
        Assert.Equal(isLater, new GameSave { gameVersion = $"{version}" }.IsFromLaterVersion);
    }
}
