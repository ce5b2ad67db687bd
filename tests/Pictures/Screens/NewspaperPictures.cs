using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the newspaper: early in the year, and with its longest articles.</summary>
static class NewspaperPictures
{
    // The second edition has the longest article, the third the longest column.
    static readonly (string Name, Date Day)[] editions =
    [
        ("Newspaper", new(3, 1, 0)),
        ("Newspaper-Article", new(15, 0, 1)),
        ("Newspaper-Column", new(24, 0, 1)),
    ];

    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        foreach (var (name, day) in editions)
        {
            _ = GameState.SetDateTo(day);
            game.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();
            UIManager.GetScreen<NewspaperUIManager>().Open();
            album.Take(name, after: 1);
            UIManager.GetScreen<NewspaperUIManager>().Close();
        }

        game.Press(album.Gamepad, GamepadElement.DPadDown);
        UIManager.GetScreen<NewspaperUIManager>().Open();
        album.Take("Newspaper-Gamepad", after: 1);
    }
}
