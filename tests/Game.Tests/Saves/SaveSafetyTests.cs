using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Whatever happens to the files: no run is lost, and the player hears of what he has to know.</summary>
public sealed class SaveSafetyTests : IDisposable
{
    sealed class Unsavable : Saveable
    {
        protected override void OnPreSave() => throw new InvalidOperationException("on purpose");
    }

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
        if (message is not null) Assert.True(IsShown(message));
    }

    [Theory]
    [InlineData("{\"id\": 1, \"_saveStr")]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("COMPRESSED: !")]
    [InlineData("""{"_saveStringDict": {"keyData": ["Gameplay.GameState"], "valueData": ["null"]}}""")]
    [InlineData("""{"_saveStringDict": {"keyData": ["Gameplay.Tomorrow"], "valueData": ["{}"]}}""")]
    public void A_run_that_cannot_be_read_is_told_of_and_outlasts_the_next_in_its_slot(string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, text);
        using (var game = new GameHost(folder))
        {
            game.UntilIn("MainMenu").Click("Close");
            Assert.True(IsShown("The old save cannot be read"));
            game.Click("Slot_1").UntilIn("Map").Click("Close");
            Assert.Equal(text, System.IO.File.ReadAllText(File));
            game.Click("Escape").Click("Menu_To_Menu").UntilIn("MainMenu");
        }
        Play(1);
        Assert.Equal(text, System.IO.File.ReadAllText(Directory.GetFiles(Path.GetDirectoryName(File)!, "*.broken").Single()));
    }

    [Fact]
    public void When_saving_fails_the_player_decides_and_the_last_save_stays()
    {
        Play(1);
        using var game = new GameHost(folder);
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        GameState.SetInt("Pears", 2);
        Obstruct(File, Copy);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => Alert.IsOpen).Click("Try again").Until(() => !Alert.IsOpen).Until(() => Alert.IsOpen);
        Assert.True(SceneLoader.IsCurrentScene("Map"));
        game.Click("Go on without saving").UntilIn("MainMenu");
        Assert.Equal(1, GameState.GetInt("Pears"));
    }

    [Fact]
    public void Another_try_saves_the_moment_at_which_the_map_was_left()
    {
        using (var game = new GameHost(folder))
        {
            game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
            GameState.SetInt("Pears", 2);
            Obstruct(File);             // the second copy alone is not enough
            _ = SceneLoader.LoadScene("Harbour");
            game.UntilIn("Harbour").Until(() => Alert.IsOpen);
            GameState.SetInt("Pears", 3);
            Directory.Delete(DraftOf(File));
            game.Click("Try again").Until(() => System.IO.File.Exists(File));
        }
        using var next = new GameHost(folder);
        next.UntilIn("MainMenu");
        Assert.Equal(2, GameState.GetInt("Pears"));
    }

    [Fact]
    public void A_mistake_in_saving_does_not_keep_the_player_from_leaving()
    {
        using var game = new GameHost(folder);
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        GameSave.Instance!.GetOrAddSavable<Unsavable>();
        game.Click("Escape").Click("Menu_To_Menu").Until(() => Alert.IsOpen).Click("Go on without saving").UntilIn("MainMenu");
    }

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
                new GameSave { id = id, gameVersion = version, lastEdited = DateTime.Now.AddDays(1).ToBinary() }.WithObjects([new GameState()]).ToText());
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

    static bool IsShown(string words) => World.GetAll<Label>(activeOnly: true).Exists(label => label.ShownText.Contains(words, StringComparison.Ordinal));

    /// <summary>A new text is written under this name first.</summary>
    static string DraftOf(string path) => path + ".new";

    static void Obstruct(params string[] paths)
    {
        foreach (string path in paths) Directory.CreateDirectory(DraftOf(path));
    }

    void Play(int pears)
    {
        using var game = new GameHost(folder);
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        GameState.SetInt("Pears", pears);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
    }
}
