using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Buys offers on the newspaper's page in the real game, and interrupts the reveals of what they brought.
/// </summary>
public sealed class PurchaseTests : IDisposable
{
    const float RevealSeconds = 3;

    // It outlives the game that a test ends.
    readonly string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;

    GameHost game;

    public PurchaseTests()
    {
        game = StartGame();
        Rng.Source = new(1);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
    }

    /// <summary>
    /// The ways in which a reveal can end before it is over. The game is on the map before and after.
    /// </summary>
    public static TheoryData<string, float> Interruptions => new()
    {
        { "Skip", 0.25f }, { "Close", 0.25f }, { "Redraw", 0.25f }, { "Leave the paper", 0.25f },
        { "Change the language", 0.5f }, { "Change the scene", 0.8f }, { "Return to the menu", 1.1f },
    };

    static NewspaperUIManager Page => UIManager.GetScreen<NewspaperUIManager>();
    static PurchaseWindowUIHandler Window => Page.GetInChildren<PurchaseWindowUIHandler>()!;
    static int Books => Inventory.Instance.TotalBooks();

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-80, 0)]
    [InlineData(124, 11)]
    public void A_player_with_hardly_any_marks_and_books_is_trading_again_the_next_morning(int marks, int books)
    {
        PassDays(4);
        Inventory.Instance.money.Set(marks);
        TestShop.Stock();
        TestShop.Store((Genre.Fact, books));
        PassDays(1);

        OpenPaper();
        game.Click("Box1").Play(0.5f).Click("Continue").Press(Key.Enter).Play(0.5f);
        Assert.True(Window.IsReadyForNextPurchase);

        Assert.Equal((books + 24, marks), (Books, Inventory.Instance.money.Value));
        Assert.All(GenreUtility.All, static genre => Assert.True(Inventory.Instance.storage[(int)genre] >= 3));
    }

    [Fact]
    public void A_new_bookcase_adds_its_shelves_however_the_player_has_moved_the_others()
    {
        CMSManager.Get<EquipableItem>("item_Bookcase1").PlaceAt(CMSManager.Get<SlotReference>("slot_Bookcase3"));
        var layout = ShopPresetManager.Instance.CreatePresetForCurrentShop();
        CMSManager.Get<PurchasableEquipableItem>("offer_Bookcase3").CreateDelivery().HandOverRest();
        Assert.Equal(72, Inventory.Instance.shelfManager.totalCapacity.Value);

        layout.LoadThisToCurrent();
        Assert.Equal(72, Inventory.Instance.shelfManager.totalCapacity.Value);
    }

    [Fact]
    public void A_coupon_is_sold_once_and_only_to_those_who_can_pay()
    {
        PassDays(11);
        OpenPaper();
        var slot = GameHost.Find<PurchaseSlot>("Thing1");
        var offer = slot.myPurchasableObjectInstance!;
        var price = (Label)slot.Find("Price")!;
        Inventory.Instance.money.Set(offer.currentCost - 1);
        game.Click("Thing1");
        Assert.Equal((false, UIColours.Warning), (offer.bought, price.Colour));

        slot.Discount(0.1f);
        game.Play(0.1f);
        Assert.Equal(UIColours.Ink, price.Colour);

        Inventory.Instance.money.Set(offer.currentCost + 1000);
        game.Click("Thing1").Play(0.5f).Press(Key.Escape).Play(0.5f).Click("Thing1").Play(0.5f);

        Assert.True(offer.bought && Window.IsReadyForNextPurchase);
        Assert.Equal(1000, Inventory.Instance.money.Value);
        Assert.True(CMSManager.Get<LocationTemplate>("location_Park").IsUnlocked);
    }

    [Fact]
    public void While_a_purchase_is_revealed_the_faded_close_button_cannot_take_the_focus()
    {
        PassDays(4);
        OpenPaper();
        Inventory.Instance.money.Set(1000);
        var close = Page.GetAll<RoundButton>().Find(static button => button.Name == "close")!.Navigatable;
        Assert.True(close.IsNavigatableInParent);

        game.Click("Box1").Play(0.5f);
        Assert.False(close.IsNavigatableInParent);
        game.Press(Key.Escape).Play(0.5f);
        Assert.True(close.IsNavigatableInParent);
    }

    [Fact]
    public void A_double_click_on_continue_does_not_buy_the_offer_behind_the_button()
    {
        PassDays(4);
        OpenPaper();
        Inventory.Instance.money.Set(1000);
        game.Click("Box1").Play(RevealSeconds).Click("Continue").Play(0.2f);

        int money = Inventory.Instance.money;
        game.Click(Pointer.Position);
        Assert.True(Window.IsReadyForNextPurchase);
        Assert.Equal(money, Inventory.Instance.money.Value);
    }

    [Fact]
    public void Enter_that_opens_the_paper_and_is_pressed_again_buys_nothing()
    {
        PassDays(4);
        game.ConfirmPopUps();
        Inventory.Instance.money.Set(1000);
        game.Play(0.5f).Press(Key.Down);
        GameHost.Find<UIObject>("Paper").Get<NavigatableElement>()!.SetSelected();
        game.Play(1);
        for (int i = 0; i < 4; i++) game.Press(Key.Enter).Play(0.1f);
        Assert.NotEmpty(World.GetAll<PurchaseSlot>(activeOnly: true));
        Assert.Equal(1000, Inventory.Instance.money.Value);

        game.Play(1).Press(Key.Enter);
        Assert.NotEqual(1000, Inventory.Instance.money.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_right_after_the_paper_has_opened_by_its_own_button_buys_nothing(bool usesGamepad)
    {
        PassDays(4);
        game.ConfirmPopUps();
        Inventory.Instance.money.Set(1000);
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadDown).Play(1);
        foreach (float pause in (float[])[0.05f, 0.15f, 0.25f, 0.35f])
        {
            PressOpenAndSubmit(pause);
            Assert.NotEmpty(World.GetAll<PurchaseSlot>(activeOnly: true));
            Assert.Equal(1000, Inventory.Instance.money.Value);
            Page.Close();
            game.Play(1);
        }

        PressOpenAndSubmit(pause: 0.6f);
        Assert.NotEqual(1000, Inventory.Instance.money.Value);

        void PressOpenAndSubmit(float pause)
        {
            if (usesGamepad) game.Press(gamepad, GamepadElement.West).Play(pause).Press(gamepad, GamepadElement.South);
            else game.Press(Key.V).Play(pause).Press(Key.Enter);
        }
    }

    [Fact]
    public void A_quick_click_on_a_coupon_that_has_just_appeared_buys_nothing()
    {
        PassDays(4);
        game.ConfirmPopUps();
        OpenPaper();
        var coupon = game.WaitForRestingCentre(GameHost.Find<PurchaseSlot>("Box1"));
        Page.Close();
        Inventory.Instance.money.Set(1000);
        SimulatedInput.MoveMouseTo(default);
        game.Play(1).Press(Key.V).Play(0.2f).Click(coupon);
        Assert.Equal(1000, Inventory.Instance.money.Value);

        game.Play(0.5f).Click(coupon);
        Assert.NotEqual(1000, Inventory.Instance.money.Value);
    }

    [Fact]
    public void A_challenge_that_begins_with_a_purchase_is_announced_after_the_reveal()
    {
        PassDays(11);
        OpenPaper();
        Inventory.Instance.money.Set(1000);

        game.Click("Thing1").Play(1);
        Assert.Empty(World.GetAll<IPopUpDisplay>(activeOnly: true));

        game.Press(Key.Escape).Play(0.5f);
        Assert.IsType<ChallengeStartedPopUp>(Assert.Single(World.GetAll<IPopUpDisplay>(activeOnly: true)));
    }

    [Theory]
    [MemberData(nameof(Interruptions))]
    public void Paid_books_arrive_exactly_once_whenever_their_reveal_is_interrupted(string way, float interval)
    {
        for (float time = 0; time < RevealSeconds; time += interval)
        {
            OpenPaper();
            int expected = Books + BuyBox();
            game.Play(time);
            Interrupt(way);
            Assert.True(expected == Books, $"{way} after {time} s: {Books} instead of {expected} books");

            game.Play(RevealSeconds);
            Assert.Equal(expected, Books);
            Page.Close();
            Window.TryClose();
        }
    }

    [Fact]
    public void A_save_during_a_reveal_has_the_books_that_it_has_been_paid_for()
    {
        OpenPaper();
        int expected = Books + BuyBox();
        for (float time = 0; time < RevealSeconds; time += 0.1f)
        {
            var saved = SaveJson.Read<GameSave>(GameSave.Instance!.Capture().ToText())!;
            string inventory = saved._saveStringDict["Gameplay.InventorySystem.Inventory"];
            Assert.Equal(SaveJson.Write(Inventory.Instance), inventory);
            Assert.Equal(expected, Books);

            game.Play(0.1f);
            expected += BuyBox();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_ends_during_a_reveal_keeps_both_the_money_and_the_books_or_neither(bool hasSaved)
    {
        SettingID.SkipTutorial.TrySetValue(true);       // its steps hold back automatic saves
        PassDays(4);
        OpenPaper();
        var before = (Books, Inventory.Instance.money.Value);
        int bought = BuyBox();
        var after = (before.Books + bought, Inventory.Instance.money.Value);
        game.Play(1.2f);
        var saving = hasSaved ? GameSave.TrySave() : Task.CompletedTask;
        game.Until(() => saving.IsCompleted);

        game.Dispose();
        game = StartGame().UntilIn(SceneLoader.MAIN_MENU_SCENE);

        Assert.Equal(hasSaved ? after : before, (Books, Inventory.Instance.money.Value));
    }

    /// <summary>Buys a mixed box for 80 marks or so, opens its reveal, and returns the number of its books.</summary>
    static int BuyBox()
    {
        var box = CMSManager.Get<PurchasableBookBooster>("offer_MysteryBox").CreatePurchasableObjectInstance();
        box.Purchase();
        Window.StartHandleSale(new(box));
        return ((BookDelivery)box.Deliver()).Books.Sum();
    }

    GameHost StartGame() => new(folder) { FrameSeconds = 1 / 20f };

    void Interrupt(string way)
    {
        switch (way)
        {
            case "Skip":
                Window.Click();
                break;

            case "Close":
                game.Press(Key.Escape);
                break;

            case "Redraw":
                Window.GetInChildren<NewspaperMember>()!.UpdateDisplay();
                break;

            case "Leave the paper":
                Page.Close();
                game.Play(0.5f);
                break;

            case "Change the language":
                var loading = LocalizationManager.Setup(LocalizationManager.currentLanguage == "en" ? "de" : "en");
                game.Until(() => loading.IsCompleted).Play(RevealSeconds);
                break;

            case "Change the scene":
                game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).GoTo(SceneLoader.MAP_SCENE);
                break;

            case "Return to the menu":
                _ = GameSave.TrySave();
                GameResetter.ReloadGame(SceneLoader.MAP_SCENE);
                game.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAP_SCENE);
                break;
        }
    }

    void PassDays(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var change = GameState.FinishDay();
            game.Until(() => change.IsCompleted);
        }
    }

    void OpenPaper()
    {
        game.ConfirmPopUps();
        Page.Open();
        game.Play(1);
    }
}
