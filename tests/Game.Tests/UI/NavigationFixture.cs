using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// The real game in its first scene, with the main menu switched off and a simulated gamepad plugged in.
/// </summary>
public sealed class NavigationFixture : IDisposable
{
    public readonly GameHost Game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    public readonly SimulatedGamepad Gamepad = new();

    public NavigationFixture()
    {
        UIManager.GetScreen<MainMenuUI>().Active = false;
        Game.Play(0.05f);           // a button pressed before the game has found the gamepad is lost
    }

    public void Dispose()
    {
        Gamepad.Dispose();
        Game.Dispose();
    }
}
