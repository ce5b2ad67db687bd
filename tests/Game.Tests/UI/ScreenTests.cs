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
    readonly SimulatedGamepad gamepad = new();
    bool hasKeys;

    public ScreenTests() => game.Play(0.05f);           // the gamepad is noticed

    static string? Focus => NavigatableBase.currentElement.Alive?.Object.Name;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gamepad_or_a_keyboard_is_enough_to_begin_a_run_leave_it_and_delete_it(bool hasKeys)
    {
        this.hasKeys = hasKeys;
        SimulatedInput.MoveMouseTo(new(Screen.Size.X - 9, 9));             // the mouse lies somewhere, and stays there
        game.Play(0.05f);
        Press(South);
        Assert.Equal("Slot_1", Focus);
        Press(DPadDown, South);                                     // a blank page
        Restart(SceneLoader.MAP_SCENE);
        Assert.Equal((2, "Harbour"), (GameSave.Instance!.id, Focus));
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
        game.UntilIn(SceneLoader.MAP_SCENE).Play(0.1f);
        Press(DPadUp, East);                                        // there is nothing to go back from
        Assert.Equal("OldTheatre", Focus);
        Press(Start, East);
        game.Play(0.5f);
        Assert.Equal("OldTheatre", Focus);
        gamepad.Dispose();
        game.Play(0.1f).Click("Escape").Play(0.5f).Click("Escape_Continue").Play(0.5f);
        Assert.False(UIManager.escapeMenu.Active);
        game.Click("Escape").Play(0.5f).Press(Key.Enter).Press(Key.Enter).Play(0.5f);       // the first asks for the focus
        Assert.False(UIManager.escapeMenu.Active);
    }

    [Fact]
    public void While_everything_is_hidden_nothing_can_be_pressed()
    {
        UIManager.HideAllUI();
        game.Play(0.3f).Click("Slot_1");
        Press(South, South);
        Assert.Equal((0, false), (UIManager.mainMenuUIManager.EffectiveAlpha, SceneLoader.isLoadingScene));
        UIManager.ShowUI();
        game.Play(0.3f);
        Press(South);
        Assert.True(SceneLoader.isLoadingScene);
        game.UntilIn(SceneLoader.MAP_SCENE);
    }

    [Fact]
    public void Keys_go_on_where_the_gamepad_was_put_down()
    {
        Press(DPadDown, DPadDown);
        game.Press(Key.Backspace);
        Assert.Equal((false, false, "Slot_2"), (ControllerManager.IsGamePad, ControllerManager.IsUsingPointer, Focus));
    }

    [Fact]
    public void A_double_click_on_a_bin_deletes_nothing_and_a_run_that_is_deleted_leaves_the_others()
    {
        AddRuns(Date.Today, 1, 2, 3);
        foreach (string bin in (string[])["Delete_1", "Delete_2", "Delete_3"])
        {
            game.Click(bin).Play(0.3f);
            SimulatedInput.Press(PointerButton.Left);
            SimulatedInput.Release(PointerButton.Left);
            game.Play(0.3f).Click("Cancel").Play(0.3f);
        }
        game.Click("Delete_2").Play(0.3f).Click("Delete").Until(static () => !SaveManager.HasSlotAvailableSave(2)).Play(0.3f);
        Assert.Equal([true, false, true], Enumerable.Range(1, 3).Select(SaveManager.HasSlotAvailableSave));
        Assert.False(GameResetter.isReloading);
        Assert.Contains(GameHost.Find<UIObject>("Slot_2").GetAll<Label>(activeOnly: true), static label => label.ShownText == "A blank page");
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("de", 1280, 720)]
    [InlineData("de", 1024, 768)]
    [InlineData("de", 2560, 1080)]
    public void Every_text_has_room_enough_on_the_screen(string language, int width, int height)
    {
        var before = Screen.Size;
        SimulatedInput.ResizeWindow(new(width, height));
        LocalizationManager.Setup(language);
        game.Until(() => !InputBlocker.IsGameBusy).Play(0.1f);
        AssertFits();
        AddRuns(new(24, 0, 11), 2);                                 // a long name for a day
        AssertFits();
        game.Click("Delete_2").Play(0.5f);
        AssertFits();
        game.Click("Cancel").Play(0.5f).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);
        AssertFits();
        game.Click("Escape").Play(0.5f);
        AssertFits();
        SimulatedInput.ResizeWindow(before);
    }

    public void Dispose()
    {
        gamepad.Dispose();
        SimulatedInput.MoveMouseTo(Pointer.Position + Vector2.One);        // the mouse takes over again
        game.Play(0.1f).Dispose();
    }

    void AddRuns(Date date, params int[] slots)
    {
        foreach (int id in slots) _ = ManagedFileSystem.FileHandler.WriteFileAsync(GameSave.ToSaveFile(id), new GameSave { id = id, currentDate = date }.WithObjects([new GameState()]).ToText);
        var loading = SaveManager.LoadAllSaves();
        game.Until(() => loading.IsCompleted).Play(0.1f);
    }

    void AssertFits()
    {
        foreach (var label in World.GetAll<Label>(activeOnly: true).Where(static label => label.CharacterCount > 0))
        {
            var corner = label.Canvas!.CanvasToScreen(label.LocalToCanvas(label.Rectangle.BottomLeft));
            var end = label.Canvas.CanvasToScreen(label.LocalToCanvas(label.Rectangle.BottomLeft + label.Rectangle.Size));
            Assert.False(label.IsOverflowing, $"'{label.ShownText}' needs more room");
            if (label.Parent is not ButtonPrompt && (label.GetInParents<Control>() ?? (UIObject?)label.GetInParents<Panel>()) is { } card)
            {
                float left = card.CanvasToLocal(label.LocalToCanvas(label.Rectangle.BottomLeft)).X, right = left + label.Width;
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
