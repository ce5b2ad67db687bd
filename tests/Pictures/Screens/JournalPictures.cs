using Engine;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of the journal's pages in a run that has come far, also at the largest interface size, and of the
/// corner that leads there.
/// </summary>
static class JournalPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        Fill();
        game.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();
        album.Take("Journal-Corner");

        var journal = UIManager.journalUIManager;
        journal.Open();
        game.Play(1);
        foreach (var page in journal.pages.Where(static page => page.IsAvailable))
        {
            journal.OpenPage(page);
            album.Take($"Journal-{page.Name}", after: 1);
        }

        journal.OpenPreviousPage();
        album.Take("Journal-Turning", after: 0.1f);
        game.Play(1).Press(gamepad, GamepadElement.RightShoulder);
        album.Take("Journal-Gamepad", after: 1);
    }

    /// <summary>Lets the player have met everybody, been everywhere and sold something there.</summary>
    static void Fill()
    {
        _ = GameState.SetDateTo(new(11, 2, 0));
        foreach (var character in CMSManager.GetAtomsOfType<Character>()) character.SetTalkedTo();
        foreach (var (i, place) in LocationTemplate.All.Index())
        {
            place.Unlock();
            place.GetData().soldBooks[(i + 6) % 7] = 90;
            place.GetData().soldBooks[i] = 74;
            place.GetData().soldBooks[(i + 5) % 7] = 48;
        }
    }
}
