using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests the cards and the filters of the furnishing screen.</summary>
public sealed class FurnishingTrayTests : FurnishingTest
{
    /// <summary>The names of the cards in the tray, from left to right.</summary>
    static string Cards => string.Join(' ', World.GetAll<EquipableItemUISlot>(activeOnly: true)
        .Select(static card => WithoutPrefix(card.Name)));

    /// <summary>The names of the filters, from left to right.</summary>
    static string Filters => string.Join(' ', World.GetAll<AttributeFilterToggle>(activeOnly: true)
        .OrderBy(static filter => filter.GetViewportBounds().X)
        .Select(static filter => WithoutPrefix(filter.Name)));

    [Fact]
    public void The_tray_follows_what_the_player_owns()
    {
        Assert.Equal("Bookcase1 Bookcase2 Globe Fern Teapot SeaChest Bench HarbourBlue", Cards);

        GetItem("Globe").AddToOwned();
        GetItem("CuckooClock").AddToOwned();
        GetItem("Fern").RemoveFromOwned();

        Assert.Equal("Bookcase1 Bookcase2 Globe Teapot SeaChest Bench HarbourBlue CuckooClock", Cards);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void No_name_breaks_inside_a_word_without_a_hyphen(string language)
    {
        SettingID.Language.TrySetValue(language);
        game.Until(() => LocalizationManager.currentLanguage == language && !LocalizationManager.IsSwitchingLanguage);
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>()) item.AddToOwned();
        game.Play(0.5f);

        var cards = World.GetAll<EquipableItemUISlot>(activeOnly: true);
        var names = cards.SelectMany(static card => card.GetAll<NameText>()).ToList();
        Assert.Contains(names, static name => name.ShownLayout.Lines.Count == 2);
        Assert.Empty(names.Where(static name => name.ShownLayout.BreaksWord).Select(static name => name.ShownText));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tray_does_not_hide_what_stands_outside(bool isLargeUI)
    {
        SettingID.UpscaleUI.TrySetValue(isLargeUI);
        GetItem("Bench").PlaceAt(GetSlot("Outside1"));
        game.Click("property_Outside").Play(1);

        var tab = GameHost.Find<UIObject>("property_Outside").GetViewportBounds();
        var bench = GetDisplay("Outside1").Object.Get<NavigatableElement>()!.GetViewportRect();
        Assert.InRange(tab.Y + tab.Height, 0, bench.Y + bench.Height / 4);
    }

    [Fact]
    public void A_bookcase_that_is_put_away_waits_on_its_card_among_all_things()
    {
        int books = Inventory.Instance.shelfManager.totalBooksInShop;
        game.Click(PointAt("Bookcase1"), PointerButton.Right).Play(0.5f);
        Assert.Equal("-", Spell("Bookcase1"));

        game.Click("item_Bookcase1").Click(PointAt("Bookcase1")).Play(0.5f);
        Assert.Equal("Bookcase1", Spell("Bookcase1"));
        Assert.Equal(books, (int)Inventory.Instance.shelfManager.totalBooksInShop);
    }

    [Fact]
    public void Each_kind_of_thing_that_the_player_has_is_a_filter()
    {
        Assert.Equal("AllItems Floor Top Outside Paint Bookcase", Filters);
        game.Click("property_Top");
        Assert.Equal("Globe Fern Teapot", Cards);

        GetItem("CuckooClock").AddToOwned();
        game.Play(0.5f).Click("Notice_Thanks").Play(0.5f);
        Assert.Equal("AllItems Floor Top Wall Outside Paint Bookcase", Filters);

        game.Press(Key.E);
        Assert.Equal("CuckooClock", Cards);
        game.Press(Key.Q).Press(Key.Q).Press(Key.Q).Press(Key.Q);
        Assert.Equal("Bookcase1 Bookcase2", Cards);
        game.Press(Key.E);
        Assert.Equal("Bookcase1 Bookcase2 Globe Fern Teapot SeaChest Bench HarbourBlue CuckooClock", Cards);
    }

    [Fact]
    public void The_filter_in_force_can_be_found_also_after_the_mask_was_cleared_but_only_a_pointer_may_focus_it()
    {
        var strategy = new SelectCurrentlyActiveFilterMask();
        game.Click("property_Top");
        Assert.Equal("Top", FindFilter());

        UIManager.GetScreen<CustomizationUIManager>().ShowFilter();
        Assert.Equal(("", "Top"), (Cards, FindFilter()));

        UIManager.GetScreen<CustomizationUIManager>().ResetMask();
        Assert.Equal("AllItems", FindFilter());

        Press(North);
        Assert.Null(FindFilter());

        string? FindFilter() =>
            strategy.GetNextNavigatable(default) is { } filter ? WithoutPrefix(filter.Object.Name) : null;
    }

    [Fact]
    public void Only_the_filter_for_all_things_is_left_when_the_player_has_none()
    {
        foreach (var item in Slots.Instance.ownedItems.Items.ToArray()) item.RemoveFromOwned();
        game.GoTo(SceneLoader.MAP_SCENE).GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.1f);
        Assert.Equal(("", "AllItems"), (Cards, Filters));
    }

    [Fact]
    public void The_gamepad_places_a_thing_from_the_tray_and_takes_it_back()
    {
        Press(North);
        Assert.Equal("Bookcase1", Focus);
        for (int i = 0; i < 4; i++) Press(DPadRight);
        Assert.Equal("Teapot", Focus);

        Press(South);
        Assert.Equal((GetItem("Teapot"), "Top3"), (IDraggableSource.draggedItem, Spot));
        Press(East);
        Assert.Equal((false, "Teapot"), (IDraggableSource.isDragging, Focus));

        Press(South);
        Press(South);
        Assert.Equal("Teapot", Spell("Top3"));

        Press(RightShoulder);
        Press(RightShoulder);
        Assert.Equal("Globe", Focus);
        Press(West);
        Assert.Equal("- Fern Teapot", Spell("Top1", "Top2", "Top3"));

        Press(DPadDown);
        Assert.Equal("Done", Focus);
    }

    [Fact]
    public void A_thing_in_hand_lies_on_its_card_again_when_the_player_comes_back()
    {
        Press(North);
        Press(South);
        Assert.True(IDraggableSource.isDragging);

        game.GoTo(SceneLoader.MAP_SCENE).GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f);

        Assert.False(IDraggableSource.isDragging);
        Assert.Equal(World.GetAll<EquipableItemUISlot>().Count, World.GetAll<DragableObject>().Count);
    }

    [Theory]
    [InlineData(-300, 40, false)]
    [InlineData(40, 300, true)]
    public void A_finger_scrolls_the_cards_sideways_and_picks_one_up_upwards(float x, float y, bool isPickedUp)
    {
        foreach (string name in (string[])["DeskBell", "TableLamp"]) GetItem(name).AddToOwnedSilent();
        game.GoTo(SceneLoader.MAP_SCENE).GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f).Tap(Screen.Size / 2);
        var card = GameHost.Find<UIObject>("item_Teapot");
        var start = game.WaitForRestingCentre(card);

        Touch(start, TouchPhase.Began);
        SimulatedInput.Press(PointerButton.Left);
        for (int step = 1; step <= 10; step++) Touch(start + new Vector2(x, y) * step / 10, TouchPhase.Moved);

        Assert.Equal(isPickedUp ? GetItem("Teapot") : null, IDraggableSource.draggedItem);
        Assert.Equal(isPickedUp, start == game.WaitForRestingCentre(card));

        void Touch(Vector2 position, TouchPhase phase)
        {
            SimulatedInput.Touch(0, position, phase);
            SimulatedInput.MoveMouseTo(position);
            game.Play(0.02f);
        }
    }

    [Fact]
    public void The_note_describes_the_thing_that_the_player_points_at()
    {
        game.Hover("item_Teapot").Play(0.5f);
        var lines = GameHost.Find<UIObject>("ItemNote").GetAll<Label>(activeOnly: true);
        Assert.Contains("Teapot", lines.Select(static line => line.ShownText));

        game.Hover("Furnish_Done").Play(0.5f);
        Assert.Empty(World.GetAll<EquipedItemEffectTooltip>(activeOnly: true));
    }

    [Fact]
    public void The_place_of_the_thing_that_the_player_points_at_is_ticked_for_as_long_as_it_stands_there()
    {
        game.Hover("item_Globe").Play(0.5f);
        Assert.Equal("slot_Top1", Ticked());
        game.Hover("item_Teapot").Play(0.5f);
        Assert.Equal("", Ticked());

        game.Hover("item_Globe").Play(0.5f);
        GetItem("Globe").RemoveFromAllSlots();
        game.Play(0.1f);
        Assert.Equal("", Ticked());
        game.Click("item_Globe").Click(PointAt("Top1")).Play(0.1f);
        Assert.Equal("slot_Top1", Ticked());

        static string Ticked() => string.Join(' ', World.GetAll<SlotDisplay>()
            .Where(static display => display.slotCircle is SlotMarker { HoldsSelectedItem: true })
            .Select(static display => display.slotReference.name));
    }

    static string Spot => WithoutPrefix(
        NavigatableBase.currentElement?.Object.Get<DragTarget>()?.slotReference.name ?? "_none");
}
