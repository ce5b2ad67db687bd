using System.Numerics;
using Engine;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Plays the screens of the real game.</summary>
public sealed class ScreenTests : IDisposable
{
    static readonly Dictionary<GamepadElement, Key> keys = new()
    {
        [DPadDown] = Key.Down, [DPadRight] = Key.Right, [South] = Key.Enter, [East] = Key.Backspace, [West] = Key.V, [Start] = Key.Escape,
    };

    const float Margin = 16;

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly VirtualGamepad gamepad = new();
    bool hasKeys;

    public ScreenTests() => game.Play(0.05f);           // the gamepad is noticed

    static string? Focus => NavigatableBase.currentElement.Alive?.Object.Name;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gamepad_or_a_keyboard_is_enough_to_begin_a_run_leave_it_and_delete_it(bool hasKeys)
    {
        this.hasKeys = hasKeys;
        Press(DPadDown);
        Assert.Equal("Slot_1", Focus);
        Press(DPadDown, South);                                     // a blank page
        Restart(SceneLoader.MAP_SCENE);
        Assert.Equal(2, GameSave.Instance!.id);
        Press(Start, DPadDown);
        Assert.Equal("Menu_To_Menu", Focus);
        Press(South);
        Restart(SceneLoader.MAIN_MENU_SCENE);
        Assert.Equal("Slot_2", Focus);                              // where it was left
        Press(West, Start);                                         // never mind
        game.Play(0.5f);
        Assert.Equal("Slot_2", Focus);
        Press(West);
        Assert.Equal("Cancel", Focus);
        Press(DPadRight, South);
        Restart(SceneLoader.MAIN_MENU_SCENE);
        Assert.False(SaveManager.HasAnySave);
    }

    [Fact]
    public void Going_back_closes_what_lies_over_a_screen_and_an_unplugged_gamepad_gives_the_mouse_the_game()
    {
        Press(South, South);
        game.UntilIn(SceneLoader.MAP_SCENE);
        Press(Start, East);
        game.Play(0.5f);
        Assert.Equal("University", Focus);
        gamepad.Dispose();
        game.Play(0.1f).Click("Escape").Play(0.5f).Click("Escape_Continue").Play(0.5f);
        Assert.False(UIManager.escapeMenu.Active);
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("de", 1280, 720)]
    [InlineData("de", 1024, 768)]
    [InlineData("de", 2560, 1080)]
    public void Every_text_has_room_enough_on_the_screen(string language, int width, int height)
    {
        var before = Screen.Size;
        VirtualHands.Resize(new(width, height));
        LocalizationManager.Setup(language);
        game.Until(() => !NavigatableControllerGlobal.IsResting).Play(0.1f);
        AssertFits();
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);
        AssertFits();
        game.Click("Escape").Play(0.5f);
        AssertFits();
        VirtualHands.Resize(before);
    }

    public void Dispose()
    {
        gamepad.Dispose();
        VirtualHands.MoveTo(Pointer.Position + Vector2.One);        // the mouse takes over again
        game.Play(0.1f).Dispose();
    }

    void AssertFits()
    {
        foreach (var label in World.GetAll<Label>(activeOnly: true).Where(static label => label.Text.Length > 0))
        {
            var corner = label.Canvas!.PixelAt(label.ToPlane(label.Rectangle.Corner));
            var end = label.Canvas.PixelAt(label.ToPlane(label.Rectangle.Corner + label.Rectangle.Size));
            Assert.False(label.IsOverflowing, $"'{label.ShownText}' needs more room");
            if ((label.GetAbove<Control>() ?? (UIObject?)label.GetAbove<Panel>()) is { } card)
            {
                float left = card.ToLocal(label.ToPlane(label.Rectangle.Corner)).X, right = left + label.Width;
                Assert.True(left > card.Rectangle.X + Margin && right < card.Rectangle.Right - Margin, $"'{label.ShownText}' touches the edge of its card");
            }
            Assert.True(corner is { X: >= 0, Y: >= 0 } && end.X <= Screen.Size.X && end.Y <= Screen.Size.Y, $"'{label.ShownText}' reaches beyond the screen");
        }
    }

    void Restart(string scene) => game.Until(() => GameResetter.isReloading).UntilIn(scene).Play(0.1f);

    void Press(params GamepadElement[] buttons)
    {
        foreach (var button in buttons)
            if (hasKeys) game.Press(keys[button]);
            else game.Press(gamepad, button);
    }
}
