using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the stocking screen, with each kind of device and number of bookcases.</summary>
static class StockingPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        Date.Today.Add(6);                      // by now the corner has all its buttons
        game.ShowStocking(bookcases: 2);
        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.DPadRight);
        album.Take("Stocking-Gamepad");

        game.ShowStocking(bookcases: 3).Press(Key.Digit5).Press(Key.Down);
        album.Take("Stocking-Keyboard");

        ControllerManager.SetController(RealControllerType.Touch);
        album.Take("Stocking-Touch", after: 0.2f);

        game.ShowStocking(bookcases: 4).Click("Kids").HoverBook();
        album.Take("Stocking");
    }

    /// <summary>Opens the stocking screen for the harbour, with a number of bookcases nearly filled.</summary>
    static GameHost ShowStocking(this GameHost game, int bookcases)
    {
        int books = 3 * bookcases;
        TestShop.Stock([.. GenreUtility.All.Select(genre => (genre, books))]);
        TestShop.Store((Genre.Crime, 24), (Genre.Drama, 9), (Genre.Fact, 17), (Genre.Kids, 112), (Genre.Travel, 40));
        GameState.Instance.selectedLocation = "location_Harbour";
        return game.FastForwardTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);
    }

    /// <summary>Moves the mouse over the last book on the shelves.</summary>
    static GameHost HoverBook(this GameHost game)
    {
        var book = World.GetAll<Shelf>(activeOnly: true)
            .SelectMany(static shelf => shelf.BooksInShelf)
            .Last(static book => book.ShouldBeVisible);
        SimulatedInput.MoveMouseTo(book.GetViewportRect().Centre * Screen.Size);
        return game.Play(0.1f);
    }
}
