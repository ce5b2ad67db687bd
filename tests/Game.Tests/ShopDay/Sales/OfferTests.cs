using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how a visitor's request for advice is offered, accepted and answered.</summary>
public sealed class OfferTests : SalePointTest
{
    public OfferTests()
    {
        TestShop.Fill();
        UseRolls();
        AllowOffers(true);
    }

    static RecommendationManager Advice => RecommendationManager.Instance!;

    static bool IsAdvising => RecommendationManager.GetRecommendationStateToggle().on;

    [Theory]
    [InlineData("click")]
    [InlineData("click on the small bubble")]
    [InlineData("tap")]
    [InlineData("key")]
    [InlineData("trigger")]
    public void An_offer_is_accepted_by(string input)
    {
        using var gamepad = new SimulatedGamepad();
        var visitor = Ask();
        Game.Play(2.5f);

        if (input == "click") Game.Click("Notice_Recommend");
        if (input == "click on the small bubble") Game.Click("Offer");
        if (input == "tap") Game.Tap("OfferCard");
        if (input == "key") Game.Press(Key.R);
        if (input == "trigger") gamepad.SetAxis(GamepadElement.RightTrigger, 1);
        Game.Play(0.1f);

        Assert.True(IsAdvising);
        Assert.Same(visitor, Advice.source);
        Assert.Equal(0, SaleBubbleVisualization.IdleRecommendationRequestsCount);
    }

    [Fact]
    public void An_offer_leaves_the_name_on_the_shop_free()
    {
        Ask();
        Game.Play(2.5f);

        var lettering = new Bounds(new(-2, 3.37f, 1.56f), new(2, 3.84f, 1.56f));
        var name = Camera.Main!.GetViewportBounds(BookShop.Instance!.Object, lettering);
        Assert.False(GameHost.Find<UIObject>("OfferCard").GetViewportBounds().Overlaps(name));
    }

    [Fact]
    public void An_offer_shows_no_button_prompt_to_a_finger()
    {
        Ask();
        Game.Play(2.5f);
        Assert.Single(Point.BubbleLayer.GetAll<ButtonPrompt>(activeOnly: true));

        Game.Tap("SaleBubbles");          // the middle of the screen, where no offer is
        Assert.Empty(Point.BubbleLayer.GetAll<ButtonPrompt>(activeOnly: true));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0.4f, true)]
    public void The_hint_at_what_a_press_does_to_a_thing_never_covers_an_offer(float distance, bool isShown)
    {
        using var gamepad = new SimulatedGamepad();
        Ask();
        Game.Press(gamepad, GamepadElement.DPadLeft).Play(2.5f);

        var offer = GameHost.Find<UIObject>("OfferCard").GetViewportBounds();
        FocusBird(offer.Centre.X - distance, offer.Top);

        var verb = World.GetAll<Label>(activeOnly: true).Find(static label => label.ShownText == "Listen")!;
        Assert.Equal(isShown ? 1 : 0, verb.GetInParents<Tag>()!.Alpha);
    }

    [Fact]
    public void The_focus_on_a_thing_behind_an_offer_does_not_look_like_one_on_the_offer()
    {
        using var gamepad = new SimulatedGamepad();
        Ask();
        Game.Press(gamepad, GamepadElement.DPadLeft).Play(2.5f);

        var offer = GameHost.Find<UIObject>("OfferCard").GetViewportBounds();
        FocusBird(offer.Centre.X, offer.Centre.Y);
        Assert.Equal(0, World.Get<NavigatableOutline>()!.Alpha);

        Game.Until(() => Served.Count == 1).Play(1);
        Assert.Equal(1, World.Get<NavigatableOutline>()!.Alpha);
    }

    [Fact]
    public void An_offer_shows_no_button_prompt_while_somebody_speaks()
    {
        Ask();
        Game.Play(2.5f);
        var offerWithoutCard = new OfferView { IsOpen = true, Hotkey = InputActionIds.StartRecommendation };
        World.Add(offerWithoutCard.SmallButton);
        Assert.Single(offerWithoutCard.SmallButton.GetAll<ButtonPrompt>(activeOnly: true));

        DialogManager.StartDialog(CMSManager.Get<DialogSnippet>("snippet_Goose_Greet"));
        Game.Play(1);
        Assert.Empty(Point.BubbleLayer.GetAll<ButtonPrompt>(activeOnly: true));
        Assert.Empty(offerWithoutCard.SmallButton.GetAll<ButtonPrompt>(activeOnly: true));

        DialogManager.Instance!.dialogueRunner.Stop();
        Game.Play(1);
        Assert.Single(Point.BubbleLayer.GetAll<ButtonPrompt>(activeOnly: true));
    }

    [Theory]
    [InlineData("DisableInteraction", false)]
    [InlineData("EnableInteraction", true)]
    public void In_a_silence_of_a_dialogue_the_player_can_act_unless_the_script_prevents_it(
        string command, bool canAct)
    {
        Ask();
        Game.Play(2.5f);
        string script = $"node Hush\n{command}\n: Hush.\nHideDialogAndWait 5";
        DialogManager.Instance!.dialogueRunner.Project =
            DialogueCompiler.Compile([("test.txt", script)], new(GameDefinition.Current.Assemblies));
        DialogManager.StartDialog(new DialogSnippet { name = "snippet_Hush" });
        Game.Until(Continue).Play(1);
        Assert.Equal(canAct, LocationUIManager.CreateIsHudShown().Evaluate());
        Game.Press(Key.R);
        Assert.Equal((true, canAct), (DialogManager.IsDialogRunning, IsAdvising));

        DialogManager.Instance.dialogueRunner.Stop();
        Game.Play(1).Press(Key.R);
        Assert.True(IsAdvising);

        static bool Continue()
        {
            UIManager.GetScreen<DialogBox>().View.ContinueLine();
            return !UIManager.GetScreen<DialogBox>().View.IsActive;
        }
    }

    [Fact]
    public void The_oldest_offer_is_large_and_has_the_hotkey_while_the_others_wait()
    {
        var waiting = new NumberOfIdleRecommendationRequests().Setup(null);
        Visitor[] visitors = [Ask(), Ask()];
        Game.Play(2.5f);
        var offers = Point.BubbleLayer.Views.Take(2).Select(static view => view.Offer).ToArray();
        Assert.Equal([(true, true), (false, false)], offers.Select(GetState));
        Assert.Equal(2, (float)waiting);

        Game.Press(Key.R).Play(20);
        Assert.Same(visitors[0], Advice.source);
        Advice.Abort();
        Advice.Close();
        Game.Play(1);

        Assert.Equal([(false, false), (true, true)], offers.Select(GetState));
        Assert.Equal(1, (float)waiting);

        static (bool, bool) GetState(OfferView offer) => (offer.IsLarge, offer.Hotkey is not null);
    }

    [Theory]
    [InlineData(null, 15)]
    [InlineData(6f, 6)]
    public void An_offer_runs_out_without_the_previous_visitors_reply(float? setting, float seconds)
    {
        Ask();
        Game.Press(Key.R);
        Advice.Abort();
        Advice.Close();
        Game.Until(() => Point.BubbleLayer.Views[0].Callout is BarkCard card && card.ShownText.Length > 0);
        Game.Until(() => Served.Count == 1);
        if (setting is { } value) SettingID.RecommendationBubbleDuration.TrySetValue(value);

        Ask();
        Game.Play(seconds - 0.2f);
        Assert.True(Bubbles[0].saleBubbleVisualization.IsOfferWaiting);
        Game.Play(1);

        Assert.Null(Point.BubbleLayer.Views[0].Callout);
        Game.Until(() => Served.Count == 2);
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Automatic_acceptance_decides_only_the_offer_with_the_hotkey(bool isAllowed)
    {
        SettingID.RecommendationAutoAccept.TrySetValue(true);
        foreach (var timer in Point.GetAll<RecommendationBubble>()) timer.allowedToAutoComplete = (Condition)isAllowed;
        Browse();
        Browse();
        Game.Until(static () => SaleBubbleVisualization.IdleRecommendationRequestsCount == 2).Play(2.9f);
        Assert.Equal(2, SaleBubbleVisualization.IdleRecommendationRequestsCount);

        Game.Until(static () => SaleBubbleVisualization.IdleRecommendationRequestsCount < 2);

        Assert.Equal((isAllowed, 1), (IsAdvising, SaleBubbleVisualization.IdleRecommendationRequestsCount));
    }

    [Fact]
    public void Automatic_acceptance_that_is_turned_on_in_the_menu_waits_until_the_game_goes_on()
    {
        var visitor = Ask();
        Game.Play(4).Press(Key.Escape).Play(0.5f);

        SettingID.RecommendationAutoAccept.TrySetValue(true);
        Game.Play(1);
        Assert.False(IsAdvising);

        Game.Press(Key.Escape).Play(1);
        Assert.Same(visitor, Advice.source);
    }

    [Fact]
    public void Automatic_acceptance_goes_from_one_visitor_straight_to_the_next()
    {
        Visitor[] visitors = [Ask(), Ask()];
        Game.Play(4);
        SettingID.RecommendationAutoAccept.TrySetValue(true);

        foreach (var visitor in visitors)
        {
            Game.Play(1);
            Assert.Same(visitor, Advice.source);
            Game.Click(TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)!).Click("Advice_Recommend");
            Game.Play(0.5f).Click("Advice_Close");
        }

        Game.Until(() => Served.Count == 2);
        Assert.Equal(2, DayData.Today.SuccessfullRecommendations);
        Assert.Empty(Problems);
    }

    [Fact]
    public void An_offer_that_is_accepted_after_the_last_book_has_gone_can_be_declined_with_the_keys()
    {
        Ask();
        TestShop.Stock();

        Game.Press(Key.R).Play(1).Press(Key.Right).Press(Key.Enter);
        Assert.True(Advice.IsAwaitingAnswer);
        Game.Press(Key.Backspace).Play(1).Press(Key.Enter).Until(() => Served.Count == 1);

        Assert.IsType<FailedAborted>(Advice.testResult);
    }

    [Fact]
    public void Good_advice_counts_as_a_sale_and_the_visitor_searches_on_but_never_asks_twice()
    {
        UseRolls(1, 0);
        int money = Money;
        int offers = 0;
        SaleBubbleVisualization.onIdleRecommendationsChanged += () =>
            offers += SaleBubbleVisualization.IdleRecommendationRequestsCount;
        RecommendationManager.OnRecommendStatic += static () => Inventory.Instance.money.Add(2);        // a tip
        Ask();
        Game.Press(Key.R).Play(1);

        var book = TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)!;
        var genre = book.Genre;
        Advice.SelectedBook = book;
        Advice.Recommend();
        Advice.Close();
        var view = Point.BubbleLayer.Views[0];
        Game.Until(() => view.Callout is TakingsTag);

        Assert.Equal([genre.ToColor(), Genre.Crime.ToColor()], view.Card.Pile.Books.Select(static one => one.Colour));
        Assert.Equal((money + 22, "+22", 1), (Money, view.Callout!.GetInChildren<Label>()!.ShownText, offers));
        Assert.Empty(Problems);
    }

    [Fact]
    public void Nobody_asks_in_a_shop_without_books()
    {
        TestShop.Stock();
        Browse();

        Game.Play(Open + Ping + Result + WrapUp + 0.2f);

        Assert.Single(Served);
    }

    [Fact]
    public void A_prompt_is_chosen_by_the_visitors_archetype()
    {
        Ask();

        var prompt = Point.BubbleLayer.Views[0].Offer.LargeCard.GetInChildren<NameText>()!;
        Assert.Equal("Recomm_Prompt_Sailor", prompt.Text.Name);
    }

    [Fact]
    public void Visitors_of_a_kind_ask_in_different_words()
    {
        for (int i = 0; i < 3; i++) Ask();

        var prompts = Point.BubbleLayer.Views.Take(3)
            .Select(static view => view.Offer.LargeCard.GetInChildren<NameText>()!.ShownText);
        Assert.Equal(3, prompts.Distinct().Count());
    }

    /// <summary>Adds a thing at a point of the viewport, and gives it the focus.</summary>
    void FocusBird(float x, float y)
    {
        var bird = new NavigatableElement3D
        {
            InteractionInfo = new() { SubmitVerb = Text.Plain("Listen"), ShowInOutline = true },
        };
        var place = Camera.Main!.FromViewport(new(x, y, 10));
        World.Add(new SceneObject("Bird") { LocalPosition = place, Components = [bird] });
        bird.SetSelected();
        Game.Play(0.3f);
    }

    /// <summary>Lets a new visitor search in vain, and returns when that visitor's offer is open.</summary>
    Visitor Ask()
    {
        int waiting = SaleBubbleVisualization.IdleRecommendationRequestsCount;
        var visitor = Browse();
        Game.Until(() => SaleBubbleVisualization.IdleRecommendationRequestsCount > waiting).Play(0.05f);
        return visitor;
    }
}
