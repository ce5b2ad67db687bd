/*
 * Produces four save texts from two seeded playthroughs driven by a simulated mouse player. Play
 * runs them one after the other, each with its own game from StartGame. After a played day,
 * ReadSave takes the game's save file from disk, and Write converts it with PremadeSaveText and
 * stores it under the given name. Both playthroughs use the same seed for the game's Rng and for
 * the player's own choices.
 */
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Story;

/// <summary>
/// Plays one attentive player's year and writes the premade saves of the developers' tools into <c>content/saves</c>.
/// </summary>
static class PremadeSaves
{
    const int Seed = 1;
    const int MidAutumn = 42;                   // days played by the morning of Autumn 15
    const string Finale = "Isolde_Unfold";
    const int MaxDays = 250;

    public static void Play(TextWriter output)
    {
        // The caller's writer was obtained before this redirection, so the written paths still
        // reach it.
        Console.SetOut(TextWriter.Null);            // silences the game's log
        GameHost.RecordInitialState();

        PlayYear(output);
        PlayWithEverything(output);
    }

    static void PlayYear(TextWriter output)
    {
        using var game = StartGame();
        var diary = new StoryDiary(game);
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, new Random(Seed)) { Curiosity = 1, Skill = 1 };
        string morning = "";

        for (int days = 1; days <= MaxDays; days++)
        {
            player.PlayDay();
            // Checked before the new save is read, so morning still holds the save from the end of
            // the previous day. If the finale plays on day 200, the save after day 199 is written.
            if (diary.Played.Contains(Finale))
            {
                Write("EveOfTheEnding", morning, output);
                return;
            }

            morning = ReadSave(game);
            if (days == 1) Write("FirstMorning", morning, output);
            if (days == MidAutumn) Write("MidAutumn", morning, output);
        }

        throw new InvalidOperationException($"{Finale} was not played in {MaxDays} days");
    }

    /// <summary>Gives a new player all places, things and many books, and plays a day with them.</summary>
    static void PlayWithEverything(TextWriter output)
    {
        using var game = StartGame();
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, new Random(Seed)) { Curiosity = 1, Skill = 1 };
        player.PlayDay();

        foreach (var place in CMSManager.GetAtomsOfType<LocationTemplate>()) Inventory.Instance.AddLocation(place);
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>()) item.AddToOwnedSilent();
        foreach (var genre in GenreUtility.All) Inventory.Instance.AddGenreToStorage(genre, 500);
        Inventory.Instance.money.Add(50_000);
        // ReadSave sees only what is on disk, so another day is played between the gifts and the
        // reading.
        player.PlayDay();
        Write("Everything", ReadSave(game), output);
    }

    static GameHost StartGame()
    {
        var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(Seed);
        return game.Click("Slot_1");
    }

    static string ReadSave(GameHost game)
    {
        // Blocks until pending file work is done, as the save could otherwise be missing or
        // incomplete.
        ManagedFileSystem.WhenIdle().Wait();
        return File.ReadAllText(Path.Combine(game.Folder, GameSave.ToSaveFile(1)));
    }

    static void Write(string name, string saveFile, TextWriter output)
    {
        // Relative to the working directory, so this has to run from the folder that contains
        // content. An existing save of that name is overwritten.
        string path = Path.Combine("content", PremadeSave.Folder, name + PremadeSave.Extension);
        File.WriteAllText(path, PremadeSaveText.FromSaveFile(saveFile));
        output.WriteLine(path);
    }
}
