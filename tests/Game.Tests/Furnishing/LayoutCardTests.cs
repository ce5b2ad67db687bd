using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests the player's layouts on the furnishing screen.</summary>
public sealed class LayoutCardTests : FurnishingTest
{
    public LayoutCardTests()
    {
        Assert.Empty(Tabs);
        foreach (string name in (string[])["DeskBell", "TableLamp", "Armchair", "WallMap"])
            GetItem(name).AddToOwnedSilent();
        game.Play(0.1f);
        Assert.Single(Tabs);
    }

    static string[] Names => [.. ShopPresetManager.Instance.savedPresets.Select(static preset => preset.name)];

    static IEnumerable<AttributeFilterToggle> Tabs => World.GetAll<AttributeFilterToggle>(activeOnly: true)
        .Where(static tab => tab.Name == "property_Layouts");

    [Fact]
    public void The_mouse_keeps_renames_replaces_sets_up_and_deletes_a_layout()
    {
        game.Click("property_Layouts").Click("KeepLayout").Click("rename");
        SimulatedInput.Type("@Harbour <b>");
        game.Play(0.05f).Press(Key.Enter);
        Assert.Equal(["@Harbour <b>"], Names);
        Assert.Contains("@Harbour <b>", World.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText));

        GetItem("Teapot").PlaceAt(GetSlot("Top1"));
        game.Click("confirm");
        Assert.Equal("Globe Fern", Spell("Top1", "Top2"));

        GetItem("Teapot").PlaceAt(GetSlot("Top1"));
        game.Click("save");
        GetItem("Globe").PlaceAt(GetSlot("Top1"));
        game.Click("confirm");
        Assert.Equal("Teapot Fern", Spell("Top1", "Top2"));

        game.Click("delete");
        ConfirmDeletion();
        Assert.Empty(Names);
    }

    [Fact]
    public void A_layout_that_sets_itself_up_brings_its_colours_to_the_shelves()
    {
        var walls = GetSlot("Paint1");
        var green = Keep("@Market Square");
        GetItem("HarbourBlue").PlaceAt(walls);
        var blue = Keep("@Harbour");
        Assert.NotEqual(green, blue);

        foreach (var (place, colour) in new[] { ("MarketSquare", green), ("Harbour", blue), ("MarketSquare", green) })
        {
            game.GoTo(SceneLoader.MAP_SCENE);
            GameState.Instance.selectedLocation = $"location_{place}";
            game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
            Assert.Equal(colour, ColorManager.GetColor(walls));
        }

        Colour Keep(string name)
        {
            ShopPresetManager.Instance.CreatePresetForCurrentShop().name = name;
            return ColorManager.GetColor(walls);
        }
    }

    [Fact]
    public void The_question_about_a_card_that_is_scrolled_half_out_can_be_read()
    {
        for (int i = 0; i < 9; i++) ShopPresetManager.Instance.CreatePresetForCurrentShop();
        game.Click("property_Layouts").Play(0.5f);
        var button = GameHost.Find<UIObject>("delete");
        var cards = button.GetInParents<ScrollView>()!;
        for (float x = 0; GetLeft(button) > GetLeft(cards) + 10; x += 0.01f)
        {
            cards.NormalizedPosition = new(x, 1);
            game.Play(game.FrameSeconds);
        }
        game.Click("delete");

        var answers = World.GetAll<ListRow>(activeOnly: true).Select(static row => row.GetInChildren<Label>()!);
        Assert.Equal(2, answers.Count());
        Assert.All(answers, static answer => Assert.True(GetLeft(answer) > 0));

        static float GetLeft(UIObject element) =>
            element.Canvas!.CanvasToScreen(element.LocalToCanvas(element.Rectangle.BottomLeft)).X;
    }

    [Fact]
    public void A_gamepad_without_a_keyboard_chooses_the_place_of_a_layout()
    {
        // It covers the Market Square on the map, and shares the Harbour's title.
        var fishMarket = new LocationTemplate
        {
            name = "location_FishMarket", scene = "MarketSquare", title = "location_Harbour_Title", priority = 2,
        };
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, fishMarket]);
        fishMarket.Unlock();
        CMSManager.Get<LocationTemplate>("location_Harbour").Unlock();
        game.Play(1).ConfirmPopUps();
        Press(North);
        PullTrigger();
        Press(South);
        Press(DPadRight);
        Press(DPadRight);

        Assert.Equal("@Market Square", Choose(DPadDown));
        Assert.Equal("@Harbour", Choose(DPadDown));
        game.Play(1);
        Press(South);
        Press(DPadDown);
        Press(East);
        Assert.Equal("@Harbour", Names.Single());
        Assert.Equal("@Market Square", Choose(DPadUp));
        Assert.Equal("Layout 1", Choose(DPadUp));

        game.Play(1);
        Press(South);
        Assert.NotNull(ModalStack.Top);
        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.Null(ModalStack.Top);

        string Choose(GamepadElement direction)
        {
            game.Play(1);
            Press(South);
            Press(direction);
            Press(South);
            Assert.Equal("rename", Focus);
            return Names.Single();
        }
    }

    [Fact]
    public void The_gamepads_back_button_ends_the_renaming_and_then_closes_the_layouts()
    {
        InputFieldGamepadExtension.InputFieldHandler = new ScreenKeyboard();
        Press(North);
        PullTrigger();
        Assert.Equal("KeepLayout", Focus);

        Press(South);
        Assert.Equal("confirm", Focus);

        Press(DPadRight);
        Press(DPadRight);
        Press(South);
        SimulatedInput.Type("Pim");
        game.Play(0.05f);
        Press(East);
        Assert.Equal(["Pim"], Names);
        Assert.Equal("rename", Focus);

        Press(East);
        Assert.Equal("Bookcase1", Focus);
    }

    [Fact]
    public void A_change_of_tab_takes_the_focus_along_from_the_wagon()
    {
        Press(North);
        foreach (string expected in (string[])["KeepLayout", "Bookcase1"])
        {
            GetDisplay("Top1").Object.Get<NavigatableElement>()!.SetSelected();
            game.Play(0.1f);
            PullTrigger();
            Assert.Equal(expected, Focus);
        }
    }

    [Fact]
    public void The_gamepad_stays_on_the_layout_that_it_sets_up()
    {
        var chest = GetItem("SeaChest");
        chest.PlaceAnywhereInShop();
        for (int i = 0; i < 2; i++) ShopPresetManager.Instance.CreatePresetForCurrentShop();
        chest.RemoveFromAllSlots();

        Press(North);
        PullTrigger();
        for (int i = 0; i < 4; i++) Press(DPadRight);
        var button = NavigatableBase.currentElement;
        Assert.Equal("confirm", Focus);

        Press(South);
        Assert.True(chest.IsPlaced);
        Assert.Same(button, NavigatableBase.currentElement);
        Assert.True(button is { Selected: true });
    }

    void PullTrigger()
    {
        gamepad.SetAxis(LeftTrigger, 1);
        game.Play(0.05f);
        gamepad.SetAxis(LeftTrigger, -1);
        game.Play(0.05f);
    }

    /// <summary>An on-screen keyboard that leaves the answer to the field.</summary>
    sealed class ScreenKeyboard : IInputFieldInteractionHandler
    {
        public bool SupportsRequestInput => true;

        public void RequestInput(
            TextField inputField, string description, Action<InputFieldHandlerResult>? onFinished)
        { }
    }
}
