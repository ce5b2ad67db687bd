using System.Text.Json;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Plays a run on two machines that share a cloud folder, and disturbs that folder.</summary>
public sealed class CloudSaveTests : SaveFolderTest
{
    const string Desktop = "desktop", Laptop = "laptop";
    const string LocalCopy = "This machine's copy", CloudCopy = "The cloud's copy";

    string Cloud => Path.Combine(Folder, "cloud");
    string CloudManifest => Path.Combine(Cloud, "cloud_save_manifest");
    string CloudRun => Path.Combine(Cloud, "Saves_ReleaseSave_save");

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
        var archive = Directory.GetFiles(Path.Combine(Folder, Desktop, "Archive")).Select(File.ReadAllText);
        Assert.Contains(rejected, archive);
    }

    string SaveOf(string machine) => Path.Combine(Folder, machine, "Saves/ReleaseSave.save");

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
        Directory.CreateDirectory(Cloud);
        var preferences = new Dictionary<string, string> { ["cloud_folder"] = hasCloud ? Cloud : "" };
        File.WriteAllText(Path.Combine(data, "prefs.json"), JsonSerializer.Serialize(preferences));
        return new(data);
    }
}
