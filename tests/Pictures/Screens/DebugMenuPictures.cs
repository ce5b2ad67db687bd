using Engine;

namespace Game.Tests;

/// <summary>Takes screenshots of each tab of the debug menu, an open list, and the frame rate.</summary>
static class DebugMenuPictures
{
    public static void Render(Album album)
    {
        var game = album.Game;
        game.Play(1).Press(Key.F1).Press(Key.F2).Press(Key.F3);
        game.Until(static () => DebugUIManager.Instance?.CurrentTab is not null);
        game.Click("Switch Show FPS");
        foreach (string tab in (string[])["General", "Achievements", "Gameplay", "Info", "Loca", "Trials"])
        {
            game.Click(tab);
            album.TakeUnchecked($"DebugMenu-{tab}", after: 0.5f);
        }

        game.Click("Apply Off-Screen Renderer").Play(0.3f);
        var renderer = World.Get<OffscreenRendererPanel>()!;
        renderer.Show("goose");
        album.TakeUnchecked("DebugMenu-OffScreenRenderer", after: 0.5f);
        renderer.Close();

        game.Click("Gameplay").Click("Choose Spawn Visitor");
        album.TakeUnchecked("DebugMenu-List", after: 0.5f);
    }
}
