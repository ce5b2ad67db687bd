using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the map with all its places, and of the escape menu.</summary>
static class MapPictures
{
    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        game.Play(1).Hover("Harbour");
        album.Take("Map-Locked", after: 1.5f);

        Date.Today.Add(6);                      // by now the corner has all its buttons
        game.FastForwardTo(SceneLoader.MAP_SCENE);
        foreach (var place in LocationTemplate.All) place.Unlock();
        game.ConfirmPopUps();
        game.Play(1).Hover("Park");
        album.Take("Map", after: 0.6f);

        game.Press(album.Gamepad, GamepadElement.DPadLeft).Press(album.Gamepad, GamepadElement.Back);
        album.Take("Map-Explanations", after: 0.6f);
        game.Press(album.Gamepad, GamepadElement.Back);

        game.Press(Key.Escape);
        album.Take("EscapeMenu", after: 0.6f);
        game.Press(Key.Escape);

        Date.Today.SetFromTotalDays(2 * Date.DAYS_PER_SEASON + 16);     // Herring Night
        game.FastForwardTo(SceneLoader.MAP_SCENE).ConfirmPopUps().Hover("Harbour");
        album.Take("Map-Feast", after: 0.6f);
    }
}
