using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Whatever happens to the files: no run is lost, and the player hears of what he has to know.</summary>
public sealed class SaveSafetyTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;

    string File => Path.Combine(folder, "Saves/ReleaseSave.save");
    string Copy => Path.Combine(folder, "Backup/Saves/ReleaseSave.save");

    public void Dispose() => Directory.Delete(folder, recursive: true);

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
        Play(1);
        Play(2);
        string[] harmed = harm[..4] switch
        {
            "file" => [File],
            "both" => [File, Copy],
            "all " => [File, Copy, .. Directory.GetFiles(Path.Combine(folder, "Archive"))],
            _ => [],
        };
        var before = harmed.ToDictionary(static path => path, System.IO.File.ReadAllText);
        foreach (var (path, text) in before)
        {
            if (harm.EndsWith("gone", StringComparison.Ordinal)) System.IO.File.Delete(path);
            else System.IO.File.WriteAllText(path, harm.EndsWith("version", StringComparison.Ordinal) ? text.Replace("Gameplay.GameState", "Gameplay.Tomorrow")
                : harm.EndsWith("short", StringComparison.Ordinal) ? text[..(text.Length / 2)] : "");
        }

        using var game = new GameHost(folder);
        game.UntilIn("MainMenu");
        Assert.Equal(pears, GameState.GetInt("Pears"));
        Assert.Equal(message is not null, Alert.IsOpen);
        if (message is not null) Assert.NotNull(World.GetAll<Label>().Find(label => label.ShownText.Contains(message, StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("disk full")]
    [InlineData("folder read-only")]
    public void When_saving_fails_the_player_decides_and_the_last_save_stays(string trouble)
    {
        Play(1);
        using (var game = new GameHost(folder))
        {
            game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
            GameState.SetInt("Pears", 2);
            foreach (string path in Obstacles)
                if (trouble == "disk full" && OperatingSystem.IsLinux()) System.IO.File.CreateSymbolicLink(path, "/dev/full");
                else Directory.CreateDirectory(path);
            game.Click("Escape").Click("Menu_To_Menu").Until(() => Alert.IsOpen).Click("Try again").Until(() => !Alert.IsOpen).Until(() => Alert.IsOpen);
            Assert.True(SceneLoader.IsCurrentScene("Map"));
            game.Click("Go on without saving").UntilIn("MainMenu");
            Assert.Equal(1, GameState.GetInt("Pears"));

            game.Click("Slot_1").UntilIn("Map");
            GameState.SetInt("Pears", 3);
            game.Click("Escape").Click("Menu_To_Menu").Until(() => Alert.IsOpen);
            foreach (string path in Obstacles)
                if (System.IO.File.Exists(path)) System.IO.File.Delete(path); else Directory.Delete(path);
            game.Click("Try again").UntilIn("MainMenu");
            Assert.Equal(3, GameState.GetInt("Pears"));
        }
    }

    /// <summary>A new text is written under this name first.</summary>
    string[] Obstacles => [File + ".new", Copy + ".new"];

    [Fact]
    public void Two_saves_at_once_leave_the_later_state()
    {
        using (var game = new GameHost(folder))
        {
            game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
            for (int pears = 1; pears <= 20; pears++)
            {
                GameState.SetInt("Pears", pears);
                _ = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            }
            GameState.SetInt("Pears", 99);
        }
        using var next = new GameHost(folder);
        next.UntilIn("MainMenu");
        Assert.Equal(20, GameState.GetInt("Pears"));
    }

    [Fact]
    public void A_clock_that_was_set_back_does_not_bring_old_days_back()
    {
        Play(1);
        long tomorrow = DateTime.Now.AddDays(1).ToBinary();
        foreach (string path in (string[])[File, Copy])
            System.IO.File.WriteAllText(path, Regex.Replace(System.IO.File.ReadAllText(path), @"(""lastEdited"": )-?\d+", $"${{1}}{tomorrow}"));
        Play(2);
        Play(3);
        using var game = new GameHost(folder);
        game.UntilIn("MainMenu");
        Assert.Equal(3, GameState.GetInt("Pears"));
    }

    [Fact]
    public void A_second_game_leaves_the_files_of_the_first_alone()
    {
        Directory.CreateDirectory(folder);
        using (new FileStream(Path.Combine(folder, "in-use"), FileMode.Create, FileAccess.Write, FileShare.None))
        {
            using var game = new GameHost(folder);
            game.Until(() => Alert.IsOpen);
            Assert.False(GameInitializerManaged.initialized);
        }
        Play(1);
    }

    [Fact]
    public void Without_a_place_to_write_the_game_can_be_played_all_the_same()
    {
        System.IO.File.WriteAllText(Path.Combine(folder, "file"), "");
        using var game = new GameHost(Path.Combine(folder, "file", "folder"));
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
    }

    [Fact]
    public void Runs_of_a_demo_come_last_and_a_deleted_run_stays_away()
    {
        Play(1);
        foreach (var (id, version) in new[] { (2, "0.1 Demo"), (3, "0.1 NewDemo") })
            System.IO.File.WriteAllText(Path.Combine(folder, $"Saves/Save{id}.save"),
                new GameSave { id = id, gameVersion = version, lastEdited = DateTime.Now.AddDays(1).ToBinary() }.With([new GameState()]).ToText());
        using (var game = new GameHost(folder))
        {
            game.UntilIn("MainMenu");
            Assert.Equal((1, false, true), (GameSave.Instance!.id, SaveManager.HasSlotAvailableSave(2), SaveManager.HasSlotAvailableSave(3)));
            var deletion = SaveManager.DeleteSave(3);
            game.Until(() => deletion.IsCompleted);
        }
        using var next = new GameHost(folder);
        next.UntilIn("MainMenu");
        Assert.False(SaveManager.HasSlotAvailableSave(3));
    }

    void Play(int pears)
    {
        using var game = new GameHost(folder);
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        GameState.SetInt("Pears", pears);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
    }
}
