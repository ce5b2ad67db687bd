using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Plays the game's real screens with mouse, keyboard and gamepad.</summary>
public sealed class ScreenTests : IDisposable
{
    static readonly Dictionary<GamepadElement, Key> keys = new()
    {
        [DPadDown] = Key.Down, [DPadRight] = Key.Right, [South] = Key.Enter,
        [East] = Key.Backspace, [West] = Key.V, [Start] = Key.Escape,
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
        SimulatedInput.MoveMouseTo(new(Screen.Size.X - 9, 9));      // the mouse rests here throughout
        game.Play(0.05f);
        Press(South);
        Assert.Equal("Slot_1", Focus);
        Press(DPadDown, South);                                     // an empty slot
        WaitForRestart(SceneLoader.MAP_SCENE);
        Assert.Equal((2, "MarketSquare"), (GameSave.Instance!.id, Focus));
        Press(Start, DPadDown, DPadDown, DPadDown, DPadDown);
        Assert.Equal("Menu_To_Menu", Focus);
        Press(South);
        WaitForRestart(SceneLoader.MAIN_MENU_SCENE);
        Assert.Equal("Slot_2", Focus);                              // where it was left
        Press(West, Start);                                         // ask to delete, then cancel
        game.Play(0.5f);
        Assert.Equal("Slot_2", Focus);
        Press(West);
        Assert.Equal("Cancel", Focus);
        Press(DPadRight, South);
        WaitForRestart(SceneLoader.MAIN_MENU_SCENE);
        Assert.False(SaveManager.HasAnySave);
    }

    [Fact]
    public void The_escape_menu_closes_by_gamepad_mouse_and_keyboard_and_the_focus_returns()
    {
        Press(South, South);
        game.UntilIn(SceneLoader.MAP_SCENE);
        CMSManager.Get<LocationTemplate>("location_OldTheatre").Unlock();
        game.ConfirmPopUps();
        game.Play(0.1f);
        Press(DPadRight, East);                                     // there is nothing to go back from
        Assert.Equal("OldTheatre", Focus);
        Press(Start, East);
        game.Play(0.5f);
        Assert.Equal("OldTheatre", Focus);
        gamepad.Dispose();
        game.Play(0.1f).Click("Escape").Play(0.5f).Click("Escape_Continue").Play(0.5f);
        Assert.False(UIManager.GetScreen<EscapeMenu>().Active);

        // The first Enter only brings up the focus.
        game.Click("Escape").Play(0.5f).Press(Key.Enter).Press(Key.Enter).Play(0.5f);
        Assert.False(UIManager.GetScreen<EscapeMenu>().Active);
    }

    [Fact]
    public void While_everything_is_hidden_nothing_can_be_pressed()
    {
        UIManager.HideAllUI();
        game.Play(0.3f).Click("Slot_1");
        Press(South, South);
        Assert.Equal((0, false), (UIManager.GetScreen<MainMenuUI>().EffectiveAlpha, SceneLoader.isLoadingScene));
        UIManager.ShowUI();
        game.Play(0.3f);
        Press(South);
        Assert.True(SceneLoader.isLoadingScene);
        game.UntilIn(SceneLoader.MAP_SCENE);
    }

    [Fact]
    public void The_keyboard_continues_from_the_focus_that_the_gamepad_left()
    {
        Press(DPadDown, DPadDown);
        game.Press(Key.Backspace);
        Assert.Equal((false, false, "Slot_2"), (ControllerManager.IsGamePad, ControllerManager.IsUsingPointer, Focus));
    }

    [Fact]
    public void A_double_click_on_delete_deletes_nothing_and_deleting_a_run_keeps_the_others()
    {
        AddRuns(Date.Today, 1, 2, 3);
        foreach (string bin in (string[])["Delete_1", "Delete_2", "Delete_3"])
        {
            game.Click(bin).Play(0.3f);
            SimulatedInput.Press(PointerButton.Left);
            SimulatedInput.Release(PointerButton.Left);
            game.Play(0.3f).Click("Cancel").Play(0.3f);
        }
        game.Click("Delete_2").Play(0.3f).Click("Delete");
        game.Until(static () => !SaveManager.HasSlotAvailableSave(2)).Play(0.3f);
        Assert.Equal([true, false, true], Enumerable.Range(1, 3).Select(SaveManager.HasSlotAvailableSave));
        Assert.False(GameResetter.isReloading);
        Assert.Contains(
            GameHost.Find<UIObject>("Slot_2").GetAll<Label>(activeOnly: true),
            static label => label.ShownText == "A blank page");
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
        AddRuns(new(24, 0, 11), 2);                                 // a date with a long name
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
        foreach (int id in slots)
        {
            var save = new GameSave { id = id, currentDate = date }.WithObjects([new GameState()]);
            _ = ManagedFileSystem.FileHandler.WriteFileAsync(GameSave.ToSaveFile(id), save.ToText);
        }

        var loading = SaveManager.LoadAllSaves();
        game.Until(() => loading.IsCompleted).Play(0.1f);
    }

    static void AssertFits()
    {
        foreach (var label in World.GetAll<Label>(activeOnly: true).Where(static label => label.CharacterCount > 0))
        {
            Assert.False(label.IsOverflowing, $"'{label.ShownText}' needs more room");
            AssertInsideCard(label);
            AssertOnScreen(label);
        }
    }

    static void AssertInsideCard(Label label)
    {
        var card = label.GetInParents<Control>() ?? (UIObject?)label.GetInParents<Panel>();
        if (card is null || label.Parent is ButtonPrompt) return;

        float left = card.CanvasToLocal(label.LocalToCanvas(label.Rectangle.BottomLeft)).X;
        float right = left + label.Width;
        Assert.True(
            left > card.Rectangle.X + Margin && right < card.Rectangle.Right - Margin,
            $"'{label.ShownText}' touches the edge of its card");
    }

    static void AssertOnScreen(Label label)
    {
        var min = label.Canvas!.CanvasToScreen(label.LocalToCanvas(label.Rectangle.BottomLeft));
        var max = label.Canvas.CanvasToScreen(label.LocalToCanvas(label.Rectangle.BottomLeft + label.Rectangle.Size));
        Assert.True(
            min is { X: >= 0, Y: >= 0 } && max.X <= Screen.Size.X && max.Y <= Screen.Size.Y,
            $"'{label.ShownText}' reaches beyond the screen");
    }

    void WaitForRestart(string scene) => game.Until(() => GameResetter.isReloading).UntilIn(scene).Play(0.1f);

    void Press(params GamepadElement[] buttons)
    {
        foreach (var button in buttons)
        {
            if (hasKeys) game.Press(keys[button]);
            else game.Press(gamepad, button);
        }
    }
}
