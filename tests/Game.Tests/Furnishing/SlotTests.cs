using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class SlotTests : FurnishingTest
{
    static CustomizationUIManager Screen => UIManager.GetScreen<CustomizationUIManager>();

    [Fact]
    public void Only_the_places_of_a_dragged_thing_can_be_reached_and_the_view_turns_to_them()
    {
        Assert.True(IndoorOutdoorMask.isIndoor);
        Screen.SetMask(GetAttribute("Floor"));
        Assert.Equal("Floor1 Floor2", GetReachableSlots());

        Screen.SetMask(GetAttribute("Paint"));
        Assert.Equal("Paint1 Paint2 Paint3", GetReachableSlots());

        Screen.ResetMask();
        IDraggableSource card = GetCard("Bench");
        card.BeginDragging();
        Assert.False(IndoorOutdoorMask.isIndoor);
        Assert.Equal("Outside1 Outside2", GetReachableSlots());

        card.StopDraggingThis();
        card = GetCard("Teapot");
        card.BeginDragging();
        game.Play(0.5f);
        Assert.Equal("Top1 Top2 Top3 Top4", GetReachableSlots());

        static string GetReachableSlots() => string.Join(' ', World.GetAll<SlotDisplay>()
            .Where(static display => display.Object.IsActiveInWorld && display.Object.Get<Collider>()!.Enabled)
            .Select(static display => display.slotReference.name["slot_".Length..])
            .Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_card_is_dragged_into_a_slot_and_a_pot_of_paint_stays_in_hand()
    {
        SimulatedInput.MoveMouseTo(game.WaitForRestingCentre(GetCard("Teapot")));
        game.Play(0.05f);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);
        SimulatedInput.MoveMouseTo(PointAt("Top3"));
        game.Play(0.2f);
        SimulatedInput.Release(PointerButton.Left);
        game.Play(0.2f);
        Assert.Equal("Globe Fern Teapot", Spell("Top1", "Top2", "Top3"));

        game.Click("property_Paint").Play(0.6f);
        game.Click("item_HarbourBlue").Click(PointAt("Paint1")).Click(PointAt("Paint2"));
        Assert.Equal("HarbourBlue HarbourBlue -", Spell("Paint1", "Paint2", "Paint3"));
        Assert.Same(GetItem("HarbourBlue"), IDraggableSource.draggedItem);
        Assert.True(ColorManager.IsSame(ColorManager.GetColor(GetSlot("Paint2")), "#3D5A80"));

        game.Click(PointAt("Paint3"), PointerButton.Right).Click(PointAt("Paint1"), PointerButton.Right);
        Assert.Equal("- HarbourBlue", Spell("Paint1", "Paint2"));
        Assert.False(ColorManager.IsSame(ColorManager.GetColor(GetSlot("Paint1")), "#3D5A80"));
    }

    [Fact]
    public void A_mask_that_was_cleared_comes_back_unless_it_was_reset()
    {
        var wall = GetAttribute("Wall");
        int changes = 0;
        CustomizationUIManager.onAttributeMaskChangedNoValue += () => changes++;
        Screen.SetMask(wall);
        Screen.AddToMask(wall);
        Assert.Equal(1, changes);
        Assert.False(Screen.IsCurrentMaskDefault());

        Screen.AddToMask(GetAttribute("Top"));
        Screen.RemoveFromMask(GetAttribute("Floor"));
        Screen.RemoveFromMask(GetAttribute("Top"));
        Assert.Equal(3, changes);

        Screen.ClearMask();
        Assert.True(Screen.IsCurrentMaskDefault());
        Screen.RestoreMask();
        Assert.Equal([wall], CustomizationUIManager.attributeMask);

        Screen.ClearMask();
        Screen.ResetMask();
        Screen.RestoreMask();
        Assert.Equal([GetAttribute("AllItems")], CustomizationUIManager.attributeMask);
    }

    [Fact]
    public void An_object_is_shown_only_on_its_own_side_of_the_wagon()
    {
        var light = new SceneObject("light") { Active = false };
        var lamp = World.Add(new SceneObject { Children = [light] });
        var side = World.Get<SideSwitch>()!.GetInChildren<Toggle>()!;
        WrittenComponents.Attach<IndoorOutdoorMaskListener>(
            lamp, """ "isIndoor": true, "onIndoor": "light.Active true", "onOutdoor": "light.Active false" """);
        Assert.Equal((true, true, true), (lamp.Active, light.Active, side.IsOn));

        IndoorOutdoorMaskListener.SetOutdoor();
        Assert.Equal((false, false, false), (lamp.Active, light.Active, side.IsOn));

        light.Active = true;
        IndoorOutdoorMaskListener.SetOutdoor();
        Assert.True(light.Active);              // nothing is raised for the side that is shown already

        light.Active = false;
        IndoorOutdoorMaskListener.SetIndoor();
        Assert.Equal((true, true, true), (lamp.Active, light.Active, side.IsOn));
    }

    [Fact]
    public void A_press_on_the_name_of_a_side_shows_that_side_however_often()
    {
        foreach (string name in (string[])["Furnish_Outside", "Furnish_Outside", "Furnish_Inside", "Furnish_Inside"])
        {
            game.Tap(name).Play(0.5f);
            Assert.Equal(name == "Furnish_Inside", IndoorOutdoorMask.isIndoor);
        }
    }

    [Fact]
    public void A_filter_turns_the_view_to_its_side_though_content_has_just_turned_it_away()
    {
        IndoorOutdoorMaskListener.SetOutdoor();
        Screen.SetMask(GetAttribute("Floor"));
        game.Play(0.1f);
        Assert.True(IndoorOutdoorMask.isIndoor);
    }

    [Fact]
    public void Things_come_into_view_when_the_shop_opens_and_the_doors_carry_theirs()
    {
        GetItem("Teapot").PlaceAt(GetSlot("Top3"));
        game.GoTo("MarketSquare").UntilPhase(LocationStateType.OpeningPhase);
        Assert.Null(GetDisplay("Top1").representation);
        Assert.NotNull(GetDisplay("Bookcase1").representation);

        game.OpenShop().Until(static () => GetDisplay("Top3").representation is not null).Play(1.5f);
        Assert.Equal("item_Globe", GetDisplay("Top1").representation?.Name);

        // The place in the open wagon that its plan names, in the space of the wagon.
        var wagon = World.GetAll<Wagon>().Single();
        Matrix4x4.Invert(wagon.LocalToWorld, out var toWagon);
        var teapot = Vector3.Transform(GetDisplay("Top3").representation!.Position, toWagon);
        Assert.Equal(0, Vector3.Distance(new(-3.1f, 1.3f, -1.5f), teapot), 0.02f);
    }

    [Fact]
    public void Things_come_into_view_one_after_another_and_only_empty_slots_cost_no_time()
    {
        GetItem("Teapot").PlaceAt(GetSlot("Top3"));
        var (opened, closed) = (new ScriptableEvent(), new ScriptableEvent());
        var mood = ModelLibrary.Moods.CreateMood("noon");
        string[] slots = ["Top1", "Top4", "Outside1", "Top2", "Top3"];
        SlotDisplay[] displays = [.. slots.Select(slot => new SlotDisplay(GetSlot(slot), mood))];
        foreach (var display in displays) World.Add(new SceneObject { Active = false, Components = [display] });
        var row = new DelayedSlotDisplay
        {
            activationEvent = opened, deactivationEvent = closed, delayPerSpawn = 0.2f, _slotDisplays = displays,
        };
        World.Add(new SceneObject { Components = [row] });

        opened.Invoke();
        Assert.Equal("10000", SpellShown());
        game.Play(0.25f);
        Assert.Equal("11110", SpellShown());
        game.Play(0.3f);
        Assert.Equal("11111", SpellShown());
        game.Play(0.15f);

        closed.Invoke();
        game.Play(0.25f);
        Assert.Equal([false, false, true], new[] { 0, 3, 4 }.Select(i => displays[i].representation is not null));
        row.Enabled = false;
        game.Play(0.5f);
        Assert.NotNull(displays[4].representation);

        string SpellShown() => string.Concat(displays.Select(static display => display.Object.Active ? 1 : 0));
    }

    [Fact]
    public void Conditions_follow_the_slot_of_a_display()
    {
        var (display, wagon) = (GetDisplay("Top3"), ShopManager.CurrentShopSlots!);
        var annexe = new SlotReferenceCollection();
        Conditional[] conditionals =
        [
            new IsAnyItemInSlotDisplay(display),
            new IsSlotDisplayInCurrentShop(display),
            new IsSlotDisplayInSlotCollection(display, wagon),
            new IsSlotDisplayInSlotCollection(display, annexe),
            new SlotNavigationMaskNavigatable(display.Object.Get<SlotNavigationMask>()!),
        ];
        bool[] answers = new bool[conditionals.Length];
        foreach (var (i, conditional) in conditionals.Index()) conditional.Setup(holds => answers[i] = holds);
        Assert.Equal([false, true, true, false, true], answers);

        GetItem("Teapot").PlaceAt(GetSlot("Top3"));
        annexe.SetAsCurrent();
        game.Play(0.05f);
        Assert.Equal([true, false, true, false, false], answers);
    }

    [Fact]
    public void The_moon_is_full_while_it_works()
    {
        GetItem("MoonOnAString").AddToOwnedSilent();
        GetItem("MoonOnAString").PlaceAt(GetSlot("Hanging1"));
        game.GoTo("MarketSquare").OpenShop().Play(1);
        Assert.Equal("item-moon-on-a-string", GetShownPart());

        new GameplayActionInspector { ActionHash = "item_MoonOnAString".ToHash() }.Click();
        game.Play(0.1f);
        Assert.Equal("item-moon-full", GetShownPart());
        game.Play(15);
        Assert.Equal("item-moon-on-a-string", GetShownPart());

        static string GetShownPart() => GetDisplay("Hanging1").representation!.Children
            .Single(static part => part.Active && part.Name.StartsWith("item-", StringComparison.Ordinal)).Name;
    }

    [Fact]
    public void Effects_of_a_slot_move_and_turn_the_model_there_only()
    {
        var (here, elsewhere) = (GetSlot("Top1"), GetSlot("Top2"));
        var quarterTurn = new RotateAtSlot
        {
            slotReferences = new() { list = [here] }, rotation = new(0, 90, 0), pivot = Vector3.UnitX,
        };
        var model = new SceneObject();
        quarterTurn.PlacedOrPreviewedAt(model, elsewhere);
        Assert.Equal(Vector3.Zero, model.Position);

        quarterTurn.PlacedOrPreviewedAt(model, here);
        Assert.Equal(0, Vector3.Distance(new(1, 0, 1), model.Position), 0.001f);
        Assert.Equal(90, MathF.Abs(model.LocalAngles.Y), 0.01f);

        var box = new MeshData();
        foreach (var corner in (Vector3[])[new(0, 0, 0), new(2, 4, 6)]) box.Vertices.Add(new() { Position = corner });
        var shifted = new SceneObject { Components = [new MeshRenderer { Mesh = new(box) }] };
        new OffsetIfSlot
        {
            slotReferences = new() { list = [here] }, boundsOffsetMultiplierTarget = new(0.5f, -1, 7),
        }.PlacedOrPreviewedAt(shifted, here);
        Assert.Equal(new(1, 0, 6), shifted.Position);
    }

    [Fact]
    public void A_dropped_thing_stays_where_an_effect_of_the_slot_has_moved_it()
    {
        var (globe, slot) = (GetItem("Globe"), GetSlot("Top3"));
        globe.template!.slotEffects =
            [new RotateAtSlot { slotReferences = new() { list = [slot] }, rotation = new(0, 90, 0), pivot = Vector3.UnitX }];
        globe.PlaceAt(slot);
        var display = GetDisplay("Top3");
        var moved = display.representation!.Position;

        display.PlayPlacementEffects();
        game.Play(0.2f);
        Assert.Equal(0, Vector3.Distance(moved, display.representation.Position), 0.001f);
    }

    [Fact]
    public void The_wagon_keeps_its_paint_on_the_map_and_after_a_restart()
    {
        GetItem("HarbourBlue").PlaceAt(GetSlot("Paint2"));
        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.True(IsPainted());

        // As at the next start, when no slot has shown its paint yet.
        ColorManager.SetColor(GetSlot("Paint2"), null);
        game.GoTo(SceneLoader.MAIN_MENU_SCENE);
        Assert.True(IsPainted());

        static bool IsPainted() => ColorManager.IsSame(ColorManager.GetColor(GetSlot("Paint2")), "#3D5A80");
    }

    [Fact]
    public void Paint_goes_on_and_off_while_the_screen_shows_the_inside()
    {
        Assert.True(IndoorOutdoorMask.isIndoor);
        var unpainted = ColorManager.GetColor(GetSlot("Paint2"));
        GetItem("HarbourBlue").PlaceAt(GetSlot("Paint2"));
        Assert.True(ColorManager.IsSame(ColorManager.GetColor(GetSlot("Paint2")), "#3D5A80"));
        Assert.False(GetDisplay("Paint2").Object.Get<NavigatableElement>()!.IsNavigatable);

        GetItem("HarbourBlue").RemoveFromAllSlots();
        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.Equal(unpainted, ColorManager.GetColor(GetSlot("Paint2")));
    }

    [Fact]
    public void Paint_that_was_only_tried_is_gone_when_the_player_leaves()
    {
        var unpainted = ColorManager.GetColor(GetSlot("Paint2"));
        game.Click("property_Paint").Play(0.6f).Click("item_HarbourBlue");
        SimulatedInput.MoveMouseTo(PointAt("Paint2"));
        game.Play(0.1f);
        Assert.NotEqual(unpainted, ColorManager.GetColor(GetSlot("Paint2")));

        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.Equal(unpainted, ColorManager.GetColor(GetSlot("Paint2")));
    }

    static BoostableAttribute GetAttribute(string name) => CMSManager.Get<BoostableAttribute>($"property_{name}");
    static EquipableItemUISlot GetCard(string item) => GameHost.Find<EquipableItemUISlot>($"item_{item}");
}
