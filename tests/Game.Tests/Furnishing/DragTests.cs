using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class DragTests : FurnishingTest
{
    static readonly Vector2 meadow = new(640, 700);

    /// <summary>What the buttons do, as the prompts say.</summary>
    static IEnumerable<string> Verbs => World.GetAll<ActionPrompt>(activeOnly: true)
        .Select(static prompt => prompt.GetAll<Label>()[^1].ShownText);

    [Theory]
    [InlineData("drop on a free slot", "- Fern Globe")]
    [InlineData("drop on a taken slot", "- Globe -")]
    [InlineData("drop on its own slot", "Globe Fern -")]
    [InlineData("drop on the meadow", "- Fern -")]
    [InlineData("click a free slot", "- Fern Globe")]
    [InlineData("click the meadow", "- Fern -")]
    [InlineData("click right on the meadow", "Globe Fern -")]
    [InlineData("click right on a slot", "Globe Fern -")]
    [InlineData("change the filter", "Globe Fern -")]
    public void The_mouse_moves_an_item_from_its_slot(string ending, string result)
    {
        if (ending.StartsWith("drop", StringComparison.Ordinal)) PickUpByPress();
        else game.Click(PointAt("Top1"));

        Assert.Same(GetItem("Globe"), IDraggableSource.draggedItem);
        Action end = ending switch
        {
            "drop on a free slot" => () => ReleaseAt(PointAt("Top3")),
            "drop on a taken slot" => () => ReleaseAt(PointAt("Top2")),
            "drop on its own slot" => () => ReleaseAt(PointAt("Top1")),
            "drop on the meadow" => () => ReleaseAt(meadow),
            "click a free slot" => () => game.Click(PointAt("Top3")),
            "click the meadow" => () => game.Click(meadow),
            "click right on the meadow" => () => game.Click(meadow, PointerButton.Right),
            "click right on a slot" => () => game.Click(PointAt("Top3"), PointerButton.Right),
            _ => () => UIManager.GetScreen<CustomizationUIManager>().SetMask(
                CMSManager.Get<BoostableAttribute>("property_Wall")),
        };
        end();

        Assert.Equal(result, Spell("Top1", "Top2", "Top3"));
        Assert.False(IDraggableSource.isDragging);
    }

    [Theory]
    [InlineData("gamepad")]
    [InlineData("keyboard")]
    public void The_mouse_reaches_every_slot_after_another_device_has_gone_to_a_card(string device)
    {
        if (device is "gamepad") Press(GamepadElement.DPadDown);
        else game.Press(Key.Down);
        GameHost.Find<UIObject>("item_SeaChest").Get<NavigatableElement>()!.SetSelected();
        game.Play(0.1f);

        SimulatedInput.MoveMouseTo(meadow);
        game.Play(0.1f);
        if (device is "gamepad") game.Click(meadow);        // only takes over
        game.Play(0.5f).Click(PointAt("Top1"));

        Assert.Same(GetItem("Globe"), IDraggableSource.draggedItem);
    }

    [Fact]
    public void The_item_in_hand_covers_no_slot_of_either_side_under_touch()
    {
        ControllerManager.SetController(RealControllerType.Touch);
        game.Tap("item_Teapot");
        var item = DragableObject.Dragged!;
        float reach = item.Size.X * item.LocalScale.X / 2;
        foreach (bool isIndoor in (bool[])[true, false])
        {
            World.Get<SideSwitch>()!.Show(isIndoor);
            game.Play(2);
            var markers = World.GetAll<SlotMarker>(activeOnly: true);
            Assert.NotEmpty(markers);
            Assert.All(markers, marker =>
                Assert.True(Vector2.Distance(marker.Offset, item.Offset) > reach + marker.Width / 2));
        }
    }

    [Fact]
    public void An_item_in_hand_can_be_put_down_behind_its_note()
    {
        SettingID.UpscaleUI.TrySetValue(true);
        SettingID.Language.TrySetValue("de");                   // has the longest notes
        ControllerManager.SetController(RealControllerType.Touch);
        game.Play(1).Until(static () => !GenericLoadingScreen.IsBlocking);
        game.Tap("property_Floor").Play(0.5f).Tap("item_SeaChest").Play(0.5f);

        var chest = GetItem("SeaChest");
        var note = GameHost.Find<UIObject>("ItemNote").GetViewportBounds();
        var covered = World.GetAll<SlotDisplay>()
            .Select(static display => display.slotReference)
            .First(slot => chest.CanBePlacedAt(slot) && note.Contains(PointAt(WithoutPrefix(slot.name)) / Screen.Size));

        game.Tap(PointAt(WithoutPrefix(covered.name))).Play(0.1f);
        Assert.Same(chest, covered.GetItem());
    }

    [Theory]
    [InlineData("Top1", "- Fern Globe")]
    [InlineData("item_Teapot", "Globe Fern Teapot")]
    public void An_item_can_be_flung_into_a_slot_between_two_frames(string source, string result)
    {
        var start = source == "Top1"
            ? PointAt(source)
            : game.WaitForRestingCentre(GameHost.Find<UIObject>(source));
        SimulatedInput.MoveMouseTo(start);
        game.Play(0.05f);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);

        SimulatedInput.MoveMouseTo(PointAt("Top3"));
        SimulatedInput.Release(PointerButton.Left);
        game.Play(0.1f);
        Assert.Equal(result, Spell("Top1", "Top2", "Top3"));
    }

    [Fact]
    public void Tooltips_can_explain_whatever_stands_in_a_slot_or_lies_on_a_card()
    {
        var target = new DragTargetTooltipReference { _dragTarget = GetDisplay("Top2").myTarget };
        Assert.Same(GetItem("Fern"), target.GetTooltip());
        GetItem("Fern").RemoveFrom(GetSlot("Top2"));
        Assert.Null(target.GetTooltip());

        var card = GameHost.Find<EquipableItemUISlot>("item_Teapot");
        Assert.Same(GetItem("Teapot"), new DragSourceTooltipReference { _slot = card }.GetTooltip());
    }

    [Fact]
    public void Content_hears_once_that_the_player_selects_an_item_and_once_that_they_let_go_of_it()
    {
        string heard = "";
        CMSManager.Get<ScriptableEvent>("event_OnItemSelected").AddListener(() => heard += "+");
        CMSManager.Get<ScriptableEvent>("event_OnItemDeselected").AddListener(() => heard += "-");
        game.Click("item_Teapot").Click(meadow);
        heard += " ";
        foreach (var point in (Vector2[])[PointAt("Top1"), PointAt("Top3"), meadow])
        {
            SimulatedInput.MoveMouseTo(point);
            game.Play(0.1f);
        }
        heard += " ";
        game.Click(PointAt("Top2"), PointerButton.Right).Click(meadow);
        Assert.Equal("+- +- +-", heard);
    }

    [Fact]
    public void A_right_click_on_an_idle_slot_empties_it()
    {
        game.Click(PointAt("Top2"), PointerButton.Right);
        Assert.Equal("Globe -", Spell("Top1", "Top2"));
        Assert.False(GetItem("Fern").IsPlaced);
    }

    [Theory]
    [InlineData("lift", "ThingUp")]
    [InlineData("lift from its card", "ThingUp")]
    [InlineData("lift, click a free slot", "ThingUp ThingDown")]
    [InlineData("lift from its card, click a free slot, click another slot", "ThingUp ThingDown ThingDown")]
    [InlineData("lift, click the meadow", "ThingUp ThingDown")]
    [InlineData("lift, click right", "ThingUp ThingDown")]
    [InlineData("take out", "ThingUp")]
    [InlineData("take out by its card", "ThingUp")]
    [InlineData("lift with the gamepad, put back", "ThingUp ThingDown")]
    [InlineData("take out with the gamepad", "ThingUp")]
    public void Furniture_is_heard_when_it_is_lifted_and_when_it_is_put_down(string moves, string sounds)
    {
        List<string> heard = [];
        string[] playing = [];
        GetItem("Globe").onlyInOneSlot = !moves.Contains("another", StringComparison.Ordinal);
        game.OnFrame += Listen;
        foreach (string move in moves.Split(", ")) Make(move);
        Assert.Equal(sounds, string.Join(' ', heard));

        void Make(string move)
        {
            var card = game.WaitForRestingCentre(GameHost.Find<UIObject>("item_Globe"));
            if (move.EndsWith("gamepad", StringComparison.Ordinal))
            {
                ControllerManager.SetController(RealControllerType.Joystick);
                FocusOn("Top1");
            }
            Action act = move switch
            {
                "lift" => () => game.Click(PointAt("Top1")),
                "lift from its card" => () => game.Click(card),
                "lift with the gamepad" => () => Press(GamepadElement.South),
                "click a free slot" => () => game.Click(PointAt("Top3")),
                "click another slot" => () => game.Click(PointAt("Top4")),
                "click the meadow" => () => game.Click(meadow),
                "click right" => () => game.Click(meadow, PointerButton.Right),
                "put back" => () => Press(GamepadElement.East),
                "take out" => () => game.Click(PointAt("Top1"), PointerButton.Right),
                "take out by its card" => () => game.Click(card, PointerButton.Right),
                _ => () => Press(GamepadElement.West),
            };
            act();
            game.Play(0.3f);
        }

        void Listen()
        {
            string[] before = playing;
            playing = AudioEffect.GetPoolLogString().Split(": ")[^1].Split(", ");
            heard.AddRange(playing.Except(before)
                .Where(static name => name.StartsWith("sound_", StringComparison.Ordinal))
                .Select(WithoutPrefix)
                .Where(static name => name is not ("Hover" or "Focus")));
        }
    }

    [Fact]
    public void A_slot_under_the_item_in_hand_shows_it_and_then_its_own_item_again()
    {
        PickUpByPress();
        MoveTo(PointAt("Top2"));
        Assert.Equal("item_Globe", GetDisplay("Top2").representation?.Name);
        Assert.Null(GetDisplay("Top1").representation);

        MoveTo(meadow);
        Assert.Equal("item_Fern", GetDisplay("Top2").representation?.Name);
        Assert.Equal("Globe Fern", Spell("Top1", "Top2"));
    }

    [Fact]
    public void A_thing_that_is_lifted_by_its_card_and_let_go_is_still_seen_in_its_slot()
    {
        GetItem("Bench").PlaceAt(GetSlot("Outside2"));
        UIManager.GetScreen<CustomizationUIManager>().SetMask(CMSManager.Get<BoostableAttribute>("property_Hearth"));
        World.Get<SideSwitch>()!.Show(true);
        game.Play(2).Click("item_Bench").Play(2).Click(meadow).Play(0.1f);

        Assert.False(IDraggableSource.isDragging);
        Assert.Equal("item_Bench", GetDisplay("Outside2").representation?.Name);
    }

    [Fact]
    public void Paint_that_is_dragged_to_another_slot_stays_on_the_first_one_too()
    {
        GetItem("HarbourBlue").PlaceAt(GetSlot("Paint1"));
        World.Get<SideSwitch>()!.Show(false);
        game.Play(2);

        PickUpByPress("Paint1");
        ReleaseAt(PointAt("Paint2"));

        Assert.Equal("HarbourBlue HarbourBlue", Spell("Paint1", "Paint2"));
        Assert.Equal(ColorManager.GetColor(GetSlot("Paint2")), ColorManager.GetColor(GetSlot("Paint1")));
    }

    [Fact]
    public void The_gamepad_places_puts_back_and_removes()
    {
        ControllerManager.SetController(RealControllerType.Joystick);
        FocusOn("Top1");
        game.Press(gamepad, GamepadElement.South);
        Assert.Same(GetItem("Globe"), IDraggableSource.draggedItem);

        FocusOn("Top2");
        game.Press(gamepad, GamepadElement.East);
        Assert.Equal("Globe Fern", Spell("Top1", "Top2"));
        Assert.Equal("item_Fern", GetDisplay("Top2").representation?.Name);
        Assert.True(SceneLoader.IsCustomizationScene && !IDraggableSource.isDragging);

        FocusOn("Top1");
        game.Press(gamepad, GamepadElement.South);
        FocusOn("Top4");
        game.Press(gamepad, GamepadElement.South);
        Assert.Equal("- Fern Globe", Spell("Top1", "Top2", "Top4"));

        FocusOn("Top2");
        game.Press(gamepad, GamepadElement.West);
        Assert.Equal("- - Globe", Spell("Top1", "Top2", "Top4"));
    }

    [Fact]
    public void With_an_item_in_hand_the_focus_stays_among_the_places_that_accept_it()
    {
        Press(GamepadElement.DPadUp);
        FocusOn("Top1");
        Press(GamepadElement.South);
        Assert.Equal(["Place it", "Put back"], Verbs);

        GamepadElement[] directions =
            [GamepadElement.DPadRight, GamepadElement.DPadDown, GamepadElement.DPadLeft, GamepadElement.DPadUp];
        var visited = directions.SelectMany(Walk).Distinct().Order();
        Assert.Equal("slot_Top1 slot_Top2 slot_Top3 slot_Top4", string.Join(' ', visited));

        Press(GamepadElement.East);
        Assert.Contains("Done", Walk(GamepadElement.DPadDown));

        string[] Walk(GamepadElement direction)
        {
            string[] names = new string[6];
            for (int i = 0; i < names.Length; i++)
            {
                Press(direction);
                names[i] = NavigatableBase.currentElement!.Object.Get<DragTarget>()?.slotReference.name ?? Focus!;
            }
            return names;
        }
    }

    [Fact]
    public void The_prompts_say_that_another_card_is_taken_in_place_of_the_item_in_hand()
    {
        game.Press(Key.Up);
        FocusOn("Top1");
        game.Press(Key.Enter);
        GameHost.Find<EquipableItemUISlot>("item_Teapot").Navigatable.SetSelected();
        game.Play(0.1f);
        Assert.Contains("Pick up", Verbs);

        game.Press(Key.Enter);
        Assert.Equal((GetItem("Teapot"), "Globe"), (IDraggableSource.draggedItem, Spell("Top1")));
        Assert.Contains("Place it", Verbs);
    }

    [Fact]
    public void A_finger_drags_a_card_onto_a_slot()
    {
        UIManager.GetScreen<CustomizationUIManager>().SetMask(CMSManager.Get<BoostableAttribute>("property_Top"));
        var card = game.WaitForRestingCentre(GameHost.Find<UIObject>("item_Teapot"));
        Touch(TouchPhase.Began, card);
        foreach (float progress in (float[])[0.1f, 0.5f, 1])
            Touch(TouchPhase.Moved, Vector2.Lerp(card, PointAt("Top3"), progress));
        Assert.Same(GetItem("Teapot"), IDraggableSource.draggedItem);
        Assert.Equal("item_Teapot", GetDisplay("Top3").representation?.Name);

        Touch(TouchPhase.Ended, PointAt("Top3"));
        Assert.Equal("Globe Fern Teapot", Spell("Top1", "Top2", "Top3"));
        Assert.False(IDraggableSource.isDragging);
    }

    [Theory]
    [InlineData("item_Teapot", "Top3", "Globe Fern Teapot -")]
    [InlineData("Top1", "Top4", "- Fern - Globe")]
    [InlineData("Top1", "meadow", "- Fern - -")]
    public void A_finger_taps_an_item_and_then_its_new_place(string source, string target, string result)
    {
        if (source.StartsWith("item", StringComparison.Ordinal)) game.Tap(source);
        else game.Tap(PointAt(source));
        game.Play(0.3f);
        Assert.True(IDraggableSource.isDragging);

        game.Tap(target == "meadow" ? meadow : PointAt(target)).Play(0.3f);
        Assert.Equal(result, Spell("Top1", "Top2", "Top3", "Top4"));
        Assert.False(IDraggableSource.isDragging);
    }

    [Theory]
    [InlineData("holds a button")]
    [InlineData("clicks")]
    public void The_mouse_puts_the_item_in_hand_back_when_the_window_loses_the_focus(string player)
    {
        if (player == "clicks") game.Click(PointAt("Top1"));
        else PickUpByPress();
        Assert.Same(GetItem("Globe"), IDraggableSource.draggedItem);

        SimulatedInput.SetWindowFocus(false);
        game.Play(0.1f);
        SimulatedInput.SetWindowFocus(true);
        AssertIsPutBack();
    }

    [Fact]
    public void An_unplugged_gamepad_puts_the_item_in_hand_back()
    {
        Press(GamepadElement.DPadUp);
        FocusOn("Top1");
        Press(GamepadElement.South);
        FocusOn("Top2");
        Assert.Same(GetItem("Globe"), IDraggableSource.draggedItem);

        gamepad.Dispose();
        game.Until(static () => !ControllerManager.IsGamePad).Play(0.1f);
        AssertIsPutBack();
    }

    [Fact]
    public void The_mouse_takes_over_what_the_keyboard_has_picked_up()
    {
        game.Press(Key.Up);
        FocusOn("Top1");
        game.Press(Key.Enter);
        Assert.Same(GetItem("Globe"), IDraggableSource.draggedItem);

        game.Click(meadow);
        Assert.Equal("- Fern", Spell("Top1", "Top2"));
        Assert.False(IDraggableSource.isDragging);
    }

    void AssertIsPutBack()
    {
        Assert.False(IDraggableSource.isDragging);
        Assert.Null(IDraggableSource.currentlySelectedItem);
        Assert.Equal("Globe Fern", Spell("Top1", "Top2"));
        Assert.Equal("item_Globe", GetDisplay("Top1").representation?.Name);
        Assert.Equal("item_Fern", GetDisplay("Top2").representation?.Name);
    }

    void FocusOn(string slot)
    {
        GetDisplay(slot).Object.Get<NavigatableElement>()!.SetSelected();
        game.Play(0.1f);
    }

    void Touch(TouchPhase phase, Vector2 position)
    {
        SimulatedInput.Touch(0, position, phase);
        SimulatedInput.MoveMouseTo(position);
        if (phase is TouchPhase.Began) SimulatedInput.Press(PointerButton.Left);
        if (phase is TouchPhase.Ended) SimulatedInput.Release(PointerButton.Left);
        game.Play(0.1f);
    }

    void PickUpByPress(string slot = "Top1")
    {
        SimulatedInput.MoveMouseTo(PointAt(slot));
        game.Play(0.05f);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);
        MoveTo(PointAt(slot) + new Vector2(0, 30));
    }

    void ReleaseAt(Vector2 position)
    {
        MoveTo(position);
        SimulatedInput.Release(PointerButton.Left);
        game.Play(0.1f);
    }

    void MoveTo(Vector2 position)
    {
        SimulatedInput.MoveMouseTo(position);
        game.Play(0.1f);
    }
}
