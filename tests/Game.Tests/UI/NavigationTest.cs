using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Base class for focus tests: gives each test an empty screen in the running game, and input helpers.
/// </summary>
public abstract class NavigationTest(NavigationFixture fixture) : IClassFixture<NavigationFixture>, IDisposable
{
    protected readonly GameHost game = fixture.Game;
    protected readonly SimulatedGamepad gamepad = fixture.Gamepad;
    protected readonly Canvas screen = World.Add(new Canvas { Order = 10, Components = [new NavigatableGroup()] });

    /// <summary>The names of the submitted buttons and other events, in order.</summary>
    protected readonly List<string> log = [];

    /// <summary>The name of the focused object.</summary>
    protected static string? Focus => NavigatableBase.currentElement?.Object.Name;

    public virtual void Dispose()
    {
        screen.Destroy();
        game.Play(1);                   // or the next test's first press would seem to repeat the last one of this test
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Creates a button that logs its name when submitted. The position is in canvas units from the centre.
    /// </summary>
    protected TextButton CreateButton(
        string name, float x = 0, float y = 0, HotkeySubmitBehaviour? hotkey = null)
    {
        var button = new TextButton(Text.Plain(name))
        {
            Offset = new(x, y), Size = new(100, 72), OnSubmit = () => log.Add(name),
        };
        if (hotkey is not null) button.Add(hotkey);
        return button;
    }

    protected void AddButton(string name, float x, float y, HotkeySubmitBehaviour? hotkey = null) =>
        screen.Add(CreateButton(name, x, y, hotkey));

    protected Control Control(string name) => (Control)screen.Find(name)!;

    /// <summary>Makes the gamepad the current device and focuses the first usable element of the test screen.</summary>
    protected void UseGamepad()
    {
        Press(GamepadElement.RightShoulder);
        screen.Get<NavigatableGroup>()!.GetFirst()?.SetSelected();
        game.Play(0.05f);
    }

    /// <summary>Makes the mouse the current device by clicking on a spot named "Empty".</summary>
    protected void UseMouse()
    {
        screen.Add(new UIObject("Empty") { Offset = new(-800, -400), Size = new(10, 10) });
        game.Play(0.05f).Click("Empty");
    }

    protected void Press(GamepadElement button) => game.Press(gamepad, button);
}
