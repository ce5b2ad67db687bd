using Engine;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of the settings: each page, the colour editor, the photograph of the world, and the question after
/// a new window.
/// </summary>
static class SettingsPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        game.Play(1).Click("Menu_Settings");
        foreach (string tab in (string[])["Sound", "Display", "Controls", "Game", "Colours"])
        {
            game.Click($"Settings_Tab_{tab}");
            album.Take($"Settings-{tab}", after: 0.5f);
        }

        game.Click("FantasyColor");
        album.Take("Settings-ColourEditor", after: 0.5f);

        game.Press(Key.Escape).Click("Settings_Tab_Display").Hover("Shadows");
        album.Take("Settings-World", after: 0.5f);

        game.Press(Key.Escape).Play(0.5f).Hover("Menu_Settings");
        game.Press(gamepad, GamepadElement.South).Play(0.5f);
        game.Press(gamepad, GamepadElement.LeftShoulder);
        game.Press(gamepad, GamepadElement.DPadDown).Press(gamepad, GamepadElement.DPadLeft);
        album.Take("Settings-Gamepad", after: 0.5f);

        game.Press(gamepad, GamepadElement.RightShoulder);
        game.Press(gamepad, GamepadElement.DPadDown).Press(gamepad, GamepadElement.DPadDown);
        game.Press(gamepad, GamepadElement.DPadLeft);
        album.Take("Settings-Choice", after: 0.5f);

        game.Press(gamepad, GamepadElement.South);
        album.Take("Settings-Confirmation", after: 1.5f);
    }
}
