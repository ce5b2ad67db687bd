using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of the achievements' overview, from the main menu, the escape menu and by gamepad, and of their
/// notices over different screens.
/// </summary>
static class AchievementPictures
{
    // The one with the longest text, and the one that is a secret until it is earned.
    static readonly string[] earned = ["AGoodHome", "LikedTheSteps", "PageThirtyTwo"];

    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        game.Play(1).Click("Achievements_Title");
        album.Take("Achievements-New", after: 1);

        game.Press(Key.Escape).Play(0.5f).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        Date.Today.Add(6);                      // by now the corner has all its buttons
        game.FastForwardTo(SceneLoader.MAP_SCENE).Play(1);
        foreach (string id in earned)
        {
            AchievementManager.UnlockAchievement(id);
            album.Take($"Achievement-{id}", after: 1);
            game.Play(4);
        }

        AchievementManager.SetAchievementProgress("booksHomed", 312);
        game.Press(Key.Escape).Play(0.5f);
        album.Take("Achievements-EscapeMenu");

        game.Click("Achievements_Title").Play(0.5f).Hover("achievement_AStreetful");
        album.Take("Achievements", after: 0.5f);

        game.Press(gamepad, GamepadElement.DPadRight);
        album.Take("Achievements-Gamepad", after: 0.5f);

        game.Press(Key.Escape).Play(0.5f).Press(Key.Escape).Play(0.5f);
        game.Click("Map_Set_Up");
        Announce("TheAxleHolds", SceneLoader.STOCKING_SCREEN_SCENE);
        game.FastForwardTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
        Announce("DustingDay", SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
        game.FastForwardTo(album.Place);
        Announce("AllSeven", album.Place);

        void Announce(string id, string scene)
        {
            game.UntilIn(scene).Play(3);
            AchievementManager.UnlockAchievement(id);
            album.Take($"Achievement-{scene}", after: 1);
            game.Play(4);
        }
    }
}
