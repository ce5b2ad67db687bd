using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Balance;

/// <summary>What one shop day brought.</summary>
/// <param name="Money">The marks that the player owns in the evening.</param>
/// <param name="Seconds">The game time from the opening until the last visitor has left.</param>
sealed record DayResult(int Sold, int Visitors, int Requests, int Money, int Seconds);

/// <summary>The first days of one new game, played with the mouse in the way of a model player.</summary>
sealed class FirstDays(GameHost game, Player mouse, ModelPlayer model, Random random)
{
    /// <summary>Plays as many days of a new game as the model player has targets, and returns their results.</summary>
    public static DayResult[] Play(ModelPlayer model, int seed)
    {
        using var game = new GameHost { BeginsAtFirstPlace = true };
        using var mouse = new MousePlayer(game);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new(seed);
        mouse.Press("Slot_1");

        var days = new FirstDays(game, mouse, model, new(Rng.Hash(seed)));
        return [.. Enumerable.Range(0, model.Targets.Length).Select(days.PlayDay)];
    }

    static LocationTemplate Market => CMSManager.Get<LocationTemplate>("location_MarketSquare");

    DayResult PlayDay(int index)
    {
        // A new game begins at the doors, with the shelves stocked.
        if (index > 0) Stock();

        game.UntilIn(Market.scene);
        mouse.OpenDoors();
        var result = Trade();

        mouse.CloseDoors();
        mouse.TurnPage();
        game.UntilIn(SceneLoader.MAP_SCENE);
        return result;
    }

    /// <summary>Empties the shelves, and fills them book by book with the genre that the player misses most.</summary>
    void Stock()
    {
        mouse.ChoosePlace(Market);
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);

        var demand = LocationDemand.GetWantedGenres(Market).ToDictionary();
        var positions = Player.ShownPositions;
        foreach (var position in positions) position.SetGenre(Genre.None);
        foreach (var position in positions)
        {
            var stored = GenreUtility.All.Where(static genre => Inventory.Instance.storage[(int)genre] > 0);
            position.SetGenre(stored.DefaultIfEmpty(Genre.None).MaxBy(GetNeed));
        }

        mouse.Press("Stocking_Open_Shop");

        float GetNeed(Genre genre)
        {
            float weight = model.StocksForThePlace ? demand.GetValueOrDefault(genre) : 1;
            return weight / (1 + positions.Count(position => position.Genre == genre));
        }
    }

    DayResult Trade()
    {
        var day = Location.Current!;
        double openingTime = Clock.Time;
        int requests = 0;

        while (!day.IsTradeOver)
        {
            game.Until(() => day.IsTradeOver || Player.Offer is not null);
            if (day.IsTradeOver || !mouse.TryAcceptOffer()) continue;

            requests++;
            Advise();
        }

        int sold = DayData.Today.GetBooksSold(Genre.All);
        int seconds = (int)Math.Round(Clock.Time - openingTime);
        return new(sold, Location.VisitorsInShopToday, requests, Inventory.Instance.money, seconds);
    }

    /// <summary>Recommends a book that fits or one that does not, as chance has it. Without one, it declines.</summary>
    void Advise()
    {
        bool shallFit = random.NextDouble() < model.FittingShare;
        var books = Player.ShownPositions.FindAll(book =>
            shallFit == book.GetFit() >= RecommendationRequestUtility.RECOMMENDATION_SUCCESS_THRESHOLD);

        if (books.Count > 0) mouse.Recommend(books[random.Next(books.Count)]);
        else mouse.Decline();

        mouse.CloseAdvice();
    }
}
