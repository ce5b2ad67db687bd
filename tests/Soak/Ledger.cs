using Framework;
using Game;
using static Soak.FaultException;

namespace Soak;

/// <summary>
/// An account of a run's marks, books and days that is independent of the game's inventory and statistics. It books
/// what the player sees happen, outlasts every restart of the game, and throws as soon as the game disagrees.
/// </summary>
sealed class Ledger
{
    static readonly string[] genreNames = Array.ConvertAll(GenreUtility.All, static genre => $"{genre} books");

    readonly Dictionary<string, int> daysAtPlace = [];
    readonly Dictionary<(string Place, Genre Genre), int> soldAtPlace = [];

    // What the player owned this morning, with today's deliveries and bills.
    readonly int[] morningBooks = Array.ConvertAll(GenreUtility.All, CountOwned);
    int morningMoney = Inventory.Instance.money;

    int date = Date.Today.TotalDays;
    int[] boughtToday = new int[GenreUtility.GENRE_COUNT];
    int paidToday, earnedToday;
    ShopDay? shopDay;

    /// <summary>Today's shop day as it was saved in each phase of its evening.</summary>
    readonly Dictionary<LocationStateType, ShopDay> evenings = [];

    /// <summary>The number of days that have been finished since the ledger was opened.</summary>
    public int Days { get; private set; }

    public int BooksSold => soldAtPlace.Values.Sum();

    /// <summary>Begins to follow the game's days and sales. Call it again after every start of the game.</summary>
    public void Watch()
    {
        Location.OnLocationStarted += BookArrival;
        Location.OnStateChanged += NoteEndOfTrade;
        SaleManager.onSaleSuccess += BookPurchase;
        RecommendationManager.OnRecommendStatic += BookAdvice;
        AuditedGift.WrapAll(this);
    }

    public void BookDelivery(Genre genre, int count)
    {
        morningBooks[(int)genre] += count;
        boughtToday[(int)genre] += count;
    }

    public void BookBill(int marks)
    {
        morningMoney -= marks;
        paidToday += marks;
    }

    /// <summary>Lets an effect give the player marks or books, and books them.</summary>
    public void BookGift(Action give)
    {
        if (Date.Today.TotalDays != date) CloseDay();

        int marks = Inventory.Instance.money;
        int[] owned = Array.ConvertAll(GenreUtility.All, CountOwned);
        int[] stored = Array.ConvertAll(Inventory.Instance.storage, static books => books.Value);
        give();

        marks = Inventory.Instance.money - marks;
        if (shopDay is not null)
        {
            shopDay.Gifts += marks;
        }
        else
        {
            morningMoney += marks;
            earnedToday += marks;
        }

        int[] books = shopDay?.Given ?? morningBooks;
        int[] bought = shopDay?.Bought ?? boughtToday;
        foreach (var genre in GenreUtility.All)
        {
            books[(int)genre] += CountOwned(genre) - owned[(int)genre];
            bought[(int)genre] += Inventory.Instance.storage[(int)genre] - stored[(int)genre];
        }
    }

    /// <summary>Compares date, marks and books with the game's. Call it after every frame.</summary>
    public void Audit()
    {
        if (Date.Today.TotalDays != date) CloseDay();

        ThrowIfDifferent(morningMoney + (shopDay?.Profit ?? 0), Inventory.Instance.money, "marks");
        foreach (var genre in GenreUtility.All)
        {
            int books = morningBooks[(int)genre] + (shopDay?.GetGrowth(genre) ?? 0);
            ThrowIfDifferent(books, CountOwned(genre), genreNames[(int)genre]);
        }
    }

    /// <summary>
    /// Compares a reloaded run with the one that was left. It goes on with the evening of a day that had one. An earlier
    /// day is taken back.
    /// </summary>
    public void AuditLoadedRun()
    {
        ThrowIfDifferent(date, Date.Today.TotalDays, "the date of the loaded run");
        bool isEvening = evenings.TryGetValue(DayData.Today.eveningPhase, out var evening);
        if (shopDay is not null && !isEvening)
        {
            ThrowIf(shopDay.IsTradeOver, "a day was lost although its last visitor had gone");
            ThrowIf(!shopDay.Shelves.SequenceEqual(GetShelves()), "the shelves are not as they were stocked");
        }

        shopDay = evening?.Copy();
        Audit();
        AuditRecord(DayData.Today, evening ?? new());
        if (!isEvening) AuditTotals();
    }

    /// <summary>Notes that the game is about to end. If it can save the evening, it does so.</summary>
    public void NoteLeaving()
    {
        if (Location.Current is { CanBeSaved: true } && !GameState.IsTutorialShowing && !SceneLoader.isLoadingScene)
            NoteEvening();
    }

    static int CountOwned(Genre genre)
    {
        int count = Inventory.Instance.storage[(int)genre];
        foreach (var shelf in Inventory.Instance.shelfManager.equippedShelves.Values)
            count += shelf.distribution.AsSpan().Count(genre);
        return count;
    }

    static Genre[] GetShelves() =>
    [
        .. Inventory.Instance.shelfManager.equippedShelves.Values
            .OrderBy(static shelf => shelf.shelfID, StringComparer.Ordinal)
            .SelectMany(static shelf => shelf.distribution),
    ];

    // The game logs what its listeners throw, and a logged error is a fault as well.
    void BookArrival()
    {
        ThrowIf(shopDay is not null, "a second shop day has begun on one date");
        var place = Location.Template!;
        evenings.Clear();
        shopDay = new() { Place = place.name, Fee = place.GetPriceOfAttendance(), Shelves = GetShelves() };
    }

    void NoteEndOfTrade()
    {
        if (Location.Current is not { IsTradeOver: true }) return;

        shopDay!.IsTradeOver = true;
        NoteEvening();
    }

    void NoteEvening() => evenings[Location.Current!.currentState] = shopDay!.Copy();

    void BookPurchase(SaleContext sale)
    {
        // After advice the bubble shows a success too, but the book was sold on the recommendation screen.
        if (sale.State is BookResultSuccess purchase)
            BookSale(sale.Genre, purchase.moneyPerBookMultiplier.currentValue);
    }

    void BookAdvice()
    {
        var advice = RecommendationManager.Instance!;
        if (!advice.testResult!.sucess) return;

        shopDay!.GoodAdvice++;
        BookSale(advice.genre, priceFactor: 1);
    }

    void BookSale(Genre genre, float priceFactor)
    {
        ThrowIf(shopDay!.IsTradeOver, "a book was sold after the last visitor had left");
        shopDay.Sold[(int)genre]++;
        shopDay.Takings += (int)MathF.Round(Inventory.MoneyPerBook.GetValue() * priceFactor);
    }

    void CloseDay()
    {
        ThrowIfDifferent(date + 1, Date.Today.TotalDays, "the next date");
        if (shopDay is not { IsTradeOver: true } day)
            throw new FaultException("the date changed before a day had ended");

        var records = StatisticsData.Instance.days.FindAll(record => record.Day.TotalDays == date);
        ThrowIfDifferent(1, records.Count, "records of the day");
        AuditRecord(records[0], day);

        morningMoney += day.Profit;
        daysAtPlace[day.Place] = daysAtPlace.GetValueOrDefault(day.Place) + 1;
        foreach (var genre in GenreUtility.All)
        {
            int sold = day.Sold[(int)genre];
            morningBooks[(int)genre] += day.GetGrowth(genre);
            soldAtPlace[(day.Place, genre)] = soldAtPlace.GetValueOrDefault((day.Place, genre)) + sold;
        }

        date++;
        Days++;
        shopDay = null;
        evenings.Clear();
        boughtToday = new int[GenreUtility.GENRE_COUNT];
        paidToday = earnedToday = 0;

        AuditRecord(DayData.Today, new());
        AuditTotals();
    }

    void AuditRecord(DayData record, ShopDay day)
    {
        ThrowIfDifferent(date, record.Day.TotalDays, "the date of the day's record");
        ThrowIfDifferent(day.Takings + day.Gifts + earnedToday, record.MoneyEarned, "marks earned on the day");
        ThrowIfDifferent(day.Fee + paidToday, record.MoneySpent, "marks spent on the day");
        ThrowIfDifferent(day.GoodAdvice, record.SuccessfullRecommendations, "good advice on the day");

        string places = string.Join(' ', record.LocationsVisited.Items.Select(static place => place.name));
        ThrowIf(places != day.Place, $"the day at '{day.Place}' is recorded at '{places}'");

        foreach (var genre in GenreUtility.All)
        {
            ThrowIfDifferent(day.Sold[(int)genre], record.BooksSold[(int)genre], $"{genre} sold on the day");

            int bought = boughtToday[(int)genre] + day.Bought[(int)genre];
            ThrowIfDifferent(bought, record.BooksBought[(int)genre], $"{genre} bought on the day");
        }
    }

    void AuditTotals()
    {
        ThrowIfDifferent(BooksSold, GameState.GetInt(GameState.BooksSoldTotalName), "books sold in the run");
        ThrowIfDifferent(morningBooks.Sum(), Inventory.Instance.TotalBooks(), "books by the shelves' counters");

        foreach (var place in LocationTemplate.All)
        {
            var record = StatisticsData.Instance.locationData.GetValueOrDefault(place.name) ?? new();
            ThrowIfDifferent(daysAtPlace.GetValueOrDefault(place.name), record.daysAtLocation, $"days at {place.name}");
            foreach (var genre in GenreUtility.All)
            {
                int sold = soldAtPlace.GetValueOrDefault((place.name, genre));
                ThrowIfDifferent(sold, record.soldBooks[(int)genre], $"{genre} sold at {place.name}");
            }
        }
    }

    /// <summary>What has happened since the shop arrived at today's place.</summary>
    sealed class ShopDay
    {
        public string Place { get; init; } = "";
        public int Fee { get; init; }

        /// <summary>The genre at every shelf position on arrival.</summary>
        public Genre[] Shelves { get; init; } = [];

        public int[] Sold { get; private init; } = new int[GenreUtility.GENRE_COUNT];
        public int Takings { get; set; }

        /// <summary>The marks that effects have given to the player.</summary>
        public int Gifts { get; set; }

        /// <summary>The books that effects have given to the player.</summary>
        public int[] Given { get; private init; } = new int[GenreUtility.GENRE_COUNT];

        /// <summary>Those of them that went into storage, which alone count as bought.</summary>
        public int[] Bought { get; private init; } = new int[GenreUtility.GENRE_COUNT];

        public int GoodAdvice { get; set; }
        public bool IsTradeOver { get; set; }

        public int Profit => Takings + Gifts - Fee;

        public ShopDay Copy() => new()
        {
            Place = Place, Fee = Fee, Shelves = Shelves, Takings = Takings, Gifts = Gifts, GoodAdvice = GoodAdvice,
            IsTradeOver = IsTradeOver, Sold = [.. Sold], Given = [.. Given], Bought = [.. Bought],
        };

        public int GetGrowth(Genre genre) => Given[(int)genre] - Sold[(int)genre];
    }
}
