using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that triggers fire at their events in the real game, as often as those happen.</summary>
public sealed class TriggerTests : VisitorDayTest
{
    const int Visitors = 20;

    readonly List<Watched> watched = [];

    readonly ScriptableEvent bell = new() { name = "event_Bell", logOccurrence = true };
    readonly ScriptableToggle lamp = new() { name = "toggle_Lamp" };
    readonly SelectableObject handle = new();
    int booksToScholars, presents;

    sealed record Watched(TriggerCondition Trigger, Func<int> Expected)
    {
        public int Firings { get; set; }
    }

    static BaseArchetype Scholar => CMSManager.Get<BaseArchetype>("archetype_Scholar");

    OnEvent Bell => new() { _eventReceiver = bell };

    [Fact]
    public void Every_kind_of_trigger_fires_as_often_as_its_event_happens()
    {
        Host.FrameSeconds = 1 / 20f;
        TestCrowd.Invite(Visitors, "visitor_Librarian");        // a scholar
        Arrive("MarketSquare", Weather.Snow);
        World.Add(new SceneObject("Handle") { Components = [handle] });

        WatchAdvice();
        WatchPlayerAndState();
        WatchDay();
        Host.OpenShop().CloseShop().TurnPage();

        Assert.Equal(
            watched.Select(static one => $"{one.Trigger.GetType().Name} {one.Expected()}"),
            watched.Select(static one => $"{one.Trigger.GetType().Name} {one.Firings}"));

        var kinds = new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(typeof(TriggerCondition)).Values;
        var fired = watched.Where(static one => one.Firings > 0).Select(static one => one.Trigger.GetType());
        Assert.Empty(kinds.Except(fired));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(10, 5)]
    [InlineData(5, 2)]          // 2.5 rounds to even
    [InlineData(7, 4)]
    public void Half_of_the_visitors_have_come_with_the_one_in_the_middle(int visitors, int expected)
    {
        int entered = 0, firedAt = 0;
        Visitor.OnVisitorEnteredShop += _ => entered++;
        new OnMidVisitorEntersShop().Setup(() => firedAt = entered);

        Arrive("MarketSquare");
        Host.FrameSeconds = 1 / 20f;
        Start(visitors);
        Host.Until(() => firedAt > 0);

        Assert.Equal(expected, firedAt);
    }

    [Theory]
    [InlineData("en", "somebody comes in", "somebody (Scholar) leaves", "somebody (Parent) buys a book")]
    [InlineData("de", "jemand hereinkommt", "jemand (Hochgelehrt) geht", "jemand (Mit Kind) ein Buch kauft")]
    public void Triggers_name_the_visitors_that_they_wait_for(
        string language, string entry, string exit, string purchase)
    {
        SetLanguage(language);

        Assert.Equal(entry, new OnVisitorEntry().GetDescription());
        Assert.Equal(exit, new OnVisitorExit { visitorArchetype = (VisitorArchetype)Scholar }.GetDescription());
        Assert.Equal(purchase, new OnVisitorPurchase { visitorName = "Parent" }.GetDescription());
        Assert.Contains("Isolde", new OnVisitorPurchase { visitorName = "Isolde" }.GetDescription());
    }

    [Theory]
    [InlineData("Any", "somebody buys a book")]
    [InlineData("", "somebody buys a book")]
    [InlineData("ent", "somebody (Student, Parent) buys a book")]
    [InlineData("char_T", "Tobias Pym buys a book")]
    public void A_part_of_a_name_stands_for_all_buyers_who_have_it(string visitorName, string purchase) =>
        Assert.Equal(purchase, new OnVisitorPurchase { visitorName = visitorName }.GetDescription());

    void SetLanguage(string language)
    {
        var loading = LocalizationManager.Setup(language);
        Host.Until(() => loading.IsCompleted);
    }

    void Watch(TriggerCondition trigger, int expected) => Watch(trigger, () => expected);

    void Watch(TriggerCondition trigger, Func<int> expected)
    {
        var one = new Watched(trigger, expected);
        watched.Add(one);
        trigger.Setup(() => one.Firings++);
    }

    /// <summary>Gives good advice once and refuses it once, and then sends the visitors away.</summary>
    void WatchAdvice()
    {
        var everyBook = new ComparableCollection<Genre> { list = [Genre.All] };
        Watch(new OnRecommendation { genres = everyBook }, 1);
        Watch(new OnRecommendation { mustBeSuccessful = false, mustBeFailed = true, caresAboutGenre = false }, 1);
        Watch(new OnRecommendation { mustBeSuccessful = false, mustBeAborted = true, caresAboutGenre = false }, 1);
        Watch(new OnRecommendation { mustBeSuccessful = false, caresAboutGenre = false }, 2);

        Host.AskForAdvice("visitor_ShoreLeave");
        TestAdvice.Manager.SelectedBook = TestAdvice.ShownBooks.MaxBy(static book => book.GetFit());
        TestAdvice.Manager.Recommend();
        TestAdvice.Manager.Close();

        Host.AskForAdvice("visitor_ShoreLeave");
        TestAdvice.Manager.Abort();
        TestAdvice.Manager.Close();
        new DespawnVisitors().Start(GameplayEffect.None);
        Host.Play(1);               // until the shop has come back
    }

    /// <summary>
    /// Rings a bell, switches a lamp on and off, presses two buttons, finds a clue and stocks the last book.
    /// </summary>
    void WatchPlayerAndState()
    {
        var rung = new OccurrenceReference { _asset = bell, occurrenceAction = ScriptableEvent.OC_OCCURED };
        bell.Invoke();

        Watch(Bell, 1);
        Watch(new OnOccurence { _eventReceiver = rung }, 2);
        Watch(new OnOccurence { _eventReceiver = rung, invokeIfPreviouslyOccured = false }, 1);
        Watch(new AndTriggerCondition { trigger = Bell, condition = lamp }, 1);
        Watch(new OnAny { triggers = [Bell, new OnWordOfMouth()] }, 2);
        Watch(new OnWordOfMouth(), 1);
        Watch(new OnToggleChanged { toggle = lamp }, 2);
        Watch(new OnToggleChanged { toggle = lamp, onOff = false }, 1);
        Watch(new OnConditional { conditional = lamp }, 1);
        var lampProgress = new CompletionCondition { conditional = lamp };
        Watch(new OnChallengeProgressTrigger { _challengeProgressProvider = lampProgress }, 1);
        Watch(new OnClickAction { objectName = "Handle" }, 1);
        Watch(new OnActivation { gameplayEffectName = "item_Bell" }, 1);
        Watch(new OnGenreEmpty { genre = Genre.Kids }, 1);
        Watch(new OnAnyClueFound(), 1);

        lamp.SetState(true);
        bell.Invoke();
        lamp.SetState(false);
        rung.ResetOccured();
        Location.WordOfMouthInvoked!(CMSManager.Get<VisitorTemplate>("visitor_Poet"));
        handle.Object.Dispatch<ISubmitHandler>(static clicked => clicked.OnSubmit());
        new GameplayActionInspector { ActionHash = "item_Bell".ToHash() }.Click();
        new GameplayActionInspector { ActionHash = "item_Lamp".ToHash() }.Click();
        CMSManager.Get<Clue>("clue_Hum").Receive();
        Host.ConfirmPopUps();

        TestShop.Store((Genre.Kids, 1), (Genre.Fact, 1));
        var shelf = Inventory.Instance.shelfManager.equippedShelves.Values.First();
        foreach (var genre in (Genre[])[Genre.Kids, Genre.Fact])
        {
            shelf.RemoveBook(0);
            shelf.AddBookFromStorageToShelf(0, genre);
        }
    }

    /// <summary>Watches what the visitors and the calendar do from now on.</summary>
    void WatchDay()
    {
        int[] soldBefore = [.. DayData.Today.BooksSold];
        var today = DayData.Today;
        long firstFrame = Clock.Frame;
        Visitor.onVisitorBought += (buyer, _) => booksToScholars += buyer!.Contains(Scholar) ? 1 : 0;
        SpecialSaleStep.onAppliedState += (name, _) => presents += name == "Present" ? 1 : 0;

        Watch(new OnVisitorEntry(), Visitors);
        Watch(new OnVisitorExit(), Visitors);
        Watch(new OnMidVisitorEntersShop(), 1);
        Watch(new OnLastVisitorEntersShop(), 1);
        Watch(new OnLastVisitorSpawned(), 1);
        foreach (var genre in (Genre[])[.. GenreUtility.All, Genre.All])
            Watch(new OnSale { genre = genre }, () => GetSold(genre));

        Watch(new OnVisitorPurchase { visitorName = "Any" }, () => GetSold(Genre.All));
        Watch(new OnVisitorPurchase { visitorName = "Scholar" }, () => booksToScholars);
        Watch(new OnSaleToArchetype { genre = Genre.All, archetype = Scholar }, () => booksToScholars);
        Watch(new OnSaleTestDetailed { genres = new() { list = [Genre.All] } }, () => GetSold(Genre.All));
        Watch(new OnSpecialSale { saleName = "present" }, () => presents);
        Watch(new OnEndOfDay(), 1);
        Watch(new OnNewDay(), 1);
        Watch(new OnLateUpdate(), () => (int)(Clock.Frame - firstFrame));

        int GetSold(Genre genre) => today.GetBooksSold(genre) - genre.CountIn(soldBefore);
    }
}
