using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of a fully furnished wagon, on the furnishing screen and at a place.</summary>
static class WagonPictures
{
    public static void Render(Album album)
    {
        var game = album.Game;
        TestShop.Fill();
        TestShop.Furnish();

        game.FastForwardTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);
        album.Take("Wagon-Inside");

        game.Press(Key.Tab).Play(0.6f);
        album.Take("Wagon-Outside");

        game.FastForwardTo("Harbour").OpenShop().Play(3);
        album.Take("Wagon-Harbour");
    }
}
