using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays the first days of a new game from the main menu on, through the events of one device alone.</summary>
public sealed class WholeDayTests : IDisposable
{
    const int MarksPerBook = 10;

    static readonly string[] firstSteps =
        ["tutorial_Open", "tutorial_Close", "tutorial_ThreeBooks", "tutorial_Advice"];

    // A slow machine's frame rate keeps the test short.
    readonly GameHost game = new() { BeginsAtFirstPlace = true, FrameSeconds = 1 / 20f };
    readonly List<string> errors = [];

    public WholeDayTests()
    {
        Rng.Source = new(1);
        Log.OnLine += CollectError;
    }

    static LocationTemplate Market => CMSManager.Get<LocationTemplate>("location_MarketSquare");

    public void Dispose()
    {
        Log.OnLine -= CollectError;
        game.Dispose();
    }

    [Theory]
    [InlineData(PlayerDevice.Mouse)]
    [InlineData(PlayerDevice.Keyboard)]
    [InlineData(PlayerDevice.Gamepad)]
    [InlineData(PlayerDevice.Touch)]
    public void One_device_plays_from_a_new_game_to_the_fourth_morning(PlayerDevice device)
    {
        using var player = Player.Create(device, game);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(1);
        player.Press("Slot_1");
        var first = PlayDay(player, GiveAdvice);
        Assert.Equal(1, first.SuccessfullRecommendations);

        Restock(player);
        PlayDay(player, DeclineAdvice);

        Restock(player);
        PlayDay(player);

        Assert.Equal((3, 3), (Date.DaysSinceStart, Market.GetData().daysAtLocation));
        Assert.All(firstSteps, static step =>
            Assert.True(CMSManager.Get<TutorialAsset>(step).HasOccured(TutorialAsset.OC_Tutorial_Completed), step));
        Assert.Empty(errors);
    }

    /// <summary>Plays from the arrival at the market to the next morning's map, and returns the day's record.</summary>
    DayData PlayDay(Player player, Action<Player>? duringTrade = null)
    {
        game.UntilIn(Market.scene);
        var day = DayData.Today;
        int money = Inventory.Instance.money;
        int books = Inventory.Instance.TotalBooks();
        var tomorrow = new Date(Date.Today).AdvanceByOne();

        player.OpenDoors();
        duringTrade?.Invoke(player);
        player.CloseDoors();
        player.TurnPage();
        game.UntilIn(SceneLoader.MAP_SCENE);

        int sold = day.GetBooksSold(Genre.All);
        Assert.True(sold > 0);
        Assert.Equal(books - sold, Inventory.Instance.TotalBooks());
        Assert.Equal(money + sold * MarksPerBook, (int)Inventory.Instance.money);
        Assert.Equal(tomorrow, Date.Today);
        return day;
    }

    /// <summary>Chooses the market, moves one book to storage and two from there, and sets off.</summary>
    void Restock(Player player)
    {
        game.Play(0.5f);
        player.ChoosePlace(Market);
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);

        var inventory = Inventory.Instance;
        int shelved = inventory.shelfManager.totalBooksInShop;
        int stored = inventory.storage.Sum(static books => books);
        var gap = Player.ShownPositions.First(static position => position.Genre is Genre.None);
        var book = Player.ShownPositions.Last(static position => position.Genre is not Genre.None);

        player.PutIn(gap, Genre.Travel);
        player.TakeOut(book);
        player.PutIn(book, Genre.Crime);

        Assert.Equal(shelved + 1, (int)inventory.shelfManager.totalBooksInShop);
        Assert.Equal(stored - 1, inventory.storage.Sum(static books => books));
        player.Press("Stocking_Open_Shop");
    }

    /// <summary>Answers a request with the book that fits best.</summary>
    void GiveAdvice(Player player)
    {
        AcceptNextOffer(player);
        var best = Player.ShownPositions.MaxBy(TestAdvice.GetFit)!;
        player.Recommend(best);
        Assert.Equal(Genre.None, best.Genre);
        player.CloseAdvice();
    }

    void DeclineAdvice(Player player)
    {
        AcceptNextOffer(player);
        player.Decline();
        player.CloseAdvice();
    }

    void AcceptNextOffer(Player player)
    {
        game.Until(static () => Player.Offer is not null || Location.Current!.IsTradeOver);
        Assert.True(player.TryAcceptOffer());
    }

    void CollectError(LogLevel level, string line)
    {
        if (level is not (LogLevel.Message or LogLevel.Warning)) errors.Add(line);
    }
}
