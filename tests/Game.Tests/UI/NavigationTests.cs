using Engine;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Plays on a screen of its own in the real game.</summary>
public sealed class NavigationTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn("MainMenu");
    readonly VirtualGamepad gamepad = new();

    public NavigationTests() => game.Play(0.05f);        // it is noticed

    [Fact]
    public void The_main_menu_can_be_played_with_a_gamepad_alone()
    {
        Press(DPadDown);
        Assert.Equal("Menu_Start", Focus);
        Press(DPadDown);
        Assert.Equal("Menu_Quit", Focus);
        Press(DPadUp);
        Press(South);
        game.UntilIn("Map").Play(0.1f);
        Assert.Equal("Menu_To_Menu", Focus);
    }

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
    }

    static string? Focus => NavigatableBase.currentElement?.Object.Name;

    void Press(GamepadElement button)
    {
        gamepad.Press(button);
        game.Play(0.05f);
        gamepad.Release(button);
        game.Play(0.05f);
    }
}
