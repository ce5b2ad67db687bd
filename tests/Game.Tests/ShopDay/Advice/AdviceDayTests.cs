using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests advice as part of a whole shop day.</summary>
public sealed class AdviceDayTests
{
    [Fact]
    public void Offers_that_are_taken_up_and_answered_well_are_sold_and_the_day_still_ends()
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(2);
        Date.Today.Add(2);
        game.GoTo("MarketSquare").OpenShop();

        int sold = 0;
        double opening = Clock.UnscaledTime;            // start-up takes many frames on a busy machine
        while (Location.Current!.currentState < LocationStateType.ClosingPhase)
        {
            Assert.InRange(Clock.UnscaledTime - opening, 0, 600);
            game.Press(Key.R).Play(0.5f);
            if (!TestAdvice.Manager.IsAwaitingAnswer) continue;

            var best = TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)!;
            if (best.GetFit() >= 0) sold++;
            game.Click(best).Click("Advice_Recommend").Play(0.5f).Click("Advice_Close");
        }

        Assert.InRange(sold, 1, 4);
        Assert.Equal(sold, DayData.Today.SuccessfullRecommendations);
    }

    [Fact]
    public void On_the_first_day_everybody_wants_clever_animals_and_pictures_and_refuses_nothing()
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(1);
        game.GoTo("MarketSquare").OpenShop().UntilPhase(LocationStateType.VisitorPhase);

        foreach (var visitor in CMSManager.GetAtomsOfType<VisitorTemplate>())
        {
            var entries = visitor.GetInstance(Genre.Kids)!.GetTasteEntries();
            Assert.Equal(["attribute_Animals", "attribute_Pictures"], entries.Select(static entry => entry.attribute.name));
        }
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 12)]
    public void A_book_that_delights_earns_a_tip(bool isDelightful, int marks)
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Date.Today.Add(2);
        TestShop.Fill();
        game.GoTo("MarketSquare").OpenShop();

        BookInShelf? book;
        do
        {
            game.AskForAdvice("visitor_Gardener");
            book = TestAdvice.ShownBooks.FirstOrDefault(shown => IsWanted(shown.GetFit()));
        }
        while (book is null);

        int money = Inventory.Instance.money;
        game.Click(book).Click("Advice_Recommend");

        Assert.Equal(money + marks, (int)Inventory.Instance.money);

        bool IsWanted(float fit) => isDelightful ? fit >= 0.5f : fit is >= 0 and < 0.5f;
    }

    [Fact]
    public void A_friend_who_has_bought_a_book_says_so_the_next_time()
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.CancelDialogues();
        TestShop.Fill();
        game.GoTo("MarketSquare").OpenShop().AskForAdvice("visitor_Barnaby");
        var best = TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)!;
        HashSet<BookProfile> owned = [.. TestAdvice.Manager.request!.mentionedBooks, best.GetProfile()!];
        game.Click(best).Click("Advice_Recommend").Play(0.5f).Click("Advice_Close").Play(1);

        game.AskForAdvice("visitor_Barnaby");
        Assert.Subset(TestAdvice.Manager.request!.mentionedBooks.ToHashSet(), owned);
        Assert.True(GameHost.Find<PreviousFavoriteBookDisplay>("FormerFavourite").Active);
    }

    [Fact]
    public void Whichever_book_of_a_friend_is_selected_the_player_reads_that_they_own_it()
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.CancelDialogues();
        TestShop.Fill();
        game.GoTo("MarketSquare").OpenShop().AskForAdvice("visitor_Barnaby");
        var barnaby = CMSManager.Get<Character>("char_Barnaby");
        foreach (var book in TestAdvice.ShownBooks.Take(3)) barnaby.AddOwnedBook(book.GetProfile()!);

        game.Click("Advice_Not_Today").Play(0.5f).Click("Advice_Close").Play(1).AskForAdvice("visitor_Barnaby");
        var label = GameHost.Find<PreviousFavoriteBookDisplay>("FormerFavourite").GetInChildren<Label>()!;
        foreach (var book in TestAdvice.ShownBooks.Take(3).ToList())
        {
            game.Click(book).Play(0.1f);
            Assert.Contains(book.GetProfile()!.GetTitleLocalized(), label.ShownText);
            Assert.True(IsMarkedAsOwned());
        }

        var owned = TestAdvice.Manager.request!.mentionedBooks;
        game.Click(TestAdvice.ShownBooks.First(book => !owned.Contains(book.GetProfile()))).Play(0.1f);
        Assert.False(IsMarkedAsOwned());

        static bool IsMarkedAsOwned() => World.GetAll<Tag>(activeOnly: true).Exists(static tag => tag.Name == "Owned");
    }
}
