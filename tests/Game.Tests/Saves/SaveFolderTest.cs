using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Base class for tests that start the real game several times on one data folder.</summary>
public abstract class SaveFolderTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("wrenfold").FullName;

    protected string MainFile => Path.Combine(Folder, "Saves", "ReleaseSave.save");
    protected string BackupFile => Path.Combine(Folder, "Backup", "Saves", "ReleaseSave.save");
    protected string[] ArchivedFiles => Directory.GetFiles(Path.Combine(Folder, "Archive"));

    /// <summary>The variable by which the tests tell one saved state from another.</summary>
    protected static int Pears
    {
        get => GameState.GetInt("Pears");
        set => GameState.SetInt("Pears", value);
    }

    public void Dispose()
    {
        StaticState.ResetCarriedOver();     // after a failure the game may not have ended, and left a faulty disk
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Returns whether a visible label contains the given words.</summary>
    protected static bool IsShown(string words) => World.GetAll<Label>(activeOnly: true)
        .Exists(label => label.ShownText.Contains(words, StringComparison.Ordinal));

    protected static void Edit(string path, Func<string, string> change) =>
        File.WriteAllText(path, change(File.ReadAllText(path)));

    /// <summary>
    /// Returns the text of a save as a later version of the game would have written it, with a class that this one does
    /// not know.
    /// </summary>
    protected static string AsLaterVersion(string text)
    {
        var save = SaveJson.Read<GameSave>(text)!;
        save.gameVersion = "9.0.0";
        save._saveStringDict["Tomorrow"] = save._typeDict["Tomorrow"] = "{}";
        return JsonChecksum.Append(save.ToText());
    }

    /// <summary>Saves the current run and waits until that has succeeded or the player is asked about it.</summary>
    protected static void Save(GameHost game)
    {
        var saving = GameSave.Instance!.StageAndSaveAllLoadedInstances();
        game.Until(() => saving.IsCompleted || Alert.IsOpen);
    }

    /// <summary>Starts the game and waits for the main menu.</summary>
    protected GameHost Start() => new GameHost(Folder).UntilIn("MainMenu");

    /// <summary>Plays slot 1 from the start of the game until it is saved with the given number of pears.</summary>
    protected void Play(int pears)
    {
        using var game = Start().Click("Slot_1").UntilIn("Map");
        Pears = pears;
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
    }

    /// <summary>Returns the texts of the files that were moved aside instead of being overwritten.</summary>
    protected string[] ReadPreservedFiles() =>
        [.. Directory.GetFiles(Folder, "*.broken", SearchOption.AllDirectories).Select(File.ReadAllText)];
}
