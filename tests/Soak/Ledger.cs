using Framework;
using Game;
using Game.Tests;
using static Framework.SceneLoader.SceneLoadingState;
using static Soak.FaultException;

namespace Soak;

/// <summary>
/// An account of a run's marks, books and days that is independent of the game's inventory and statistics. It books
/// what the player sees happen, outlasts every restart of the game, and throws as soon as the game disagrees.
/// </summary>
sealed class Ledger
{
    /// <summary>The states in which a scene between two shop days has not been unloaded, which saves the run.</summary>
    const SceneLoader.SceneLoadingState StillToSave = SceneLoaded | BeforeFadeOut | FadeOut | BeforeUnloadingScene;

    /// <summary>The account as it was at each save of the run, by the save's time stamp.</summary>
    readonly Dictionary<long, Account> saves = [];

    Account now = Account.Open();
    int[] stored = GenreUtility.All.Select(CountStored).ToArray();      // in the last frame
    Account? lastSave;                                                  // which has no time stamp yet
    bool wasReceiving;
    bool isStockingSaved;

    /// <summary>Opens the account of a run that has just been saved.</summary>
    public Ledger()
    {
        NoteSave();
        FileLastSave();
    }

    /// <summary>The number of days that have been finished since the ledger was opened.</summary>
    public int Days => now.Days;

    public int BooksSold => now.BooksSold;

    /// <summary>
    /// Whether the player may pay, get or lose something of which the ledger is not told: in a dialogue, and by what is
    /// on sale or being announced.
    /// </summary>
    static bool IsReceiving =>
        DialogManager.IsDialogRunning
        || CMSManager.Get<ScriptableToggle>("toggle_PurchaseWindow").on
        || CMSManager.Get<ScriptableToggle>("toggle_PopUps").on
        || UIManager.GetScreen<NewspaperUIManager>().Active;

    /// <summary>Begins to follow the game's days and sales. Call it again after every start of the game.</summary>
    public void Watch()
    {
        Location.OnLocationStarted += BookArrival;
        Location.OnStateChanged += NoteEndOfTrade;
        SaleManager.onSaleSuccess += BookPurchase;
        RecommendationManager.OnRecommendStatic += BookAdvice;
        DialogManager.onDialogComplete += NoteDialogue;
        GameSave.OnBeforeWritingToFile += NoteSave;
        AuditedGift.WrapAll(this);
    }

    public void BookDelivery(Genre genre, int count)
    {
        now.Books[(int)genre] += count;
        now.Today.Bought[(int)genre] += count;
    }

    /// <summary>Books marks that the player gets or, if the sum is negative, pays.</summary>
    public void BookMarks(int marks)
    {
        now.Money += marks;
        if (marks > 0) now.Today.Earned += marks;
        else now.Today.Spent -= marks;
    }

    /// <summary>Lets an effect give the player marks or books, and books them.</summary>
    public void BookGift(Action give)
    {
        if (Date.Today.TotalDays != now.Date) CloseDay();

        int marks = Inventory.Instance.money;
        int[] owned = [.. GenreUtility.All.Select(CountOwned)];
        int[] storedBefore = [.. GenreUtility.All.Select(CountStored)];
        give();

        BookMarks(Inventory.Instance.money - marks);
        foreach (var genre in GenreUtility.All) BookGrowth(genre, owned[(int)genre], storedBefore[(int)genre]);
    }

    /// <summary>Compares date, marks and books with the game's. Call it after every frame.</summary>
    public void Audit()
    {
        BookNews();
        wasReceiving = IsReceiving;
        if (SceneLoader.IsSavingScene && StillToSave.HasFlag(SceneLoader.LoadingState))
            isStockingSaved = !GameState.IsTutorialShowing;

        ThrowIfDifferent(now.Money, Inventory.Instance.money, "marks");
        foreach (var genre in GenreUtility.All)
        {
            if (CountOwned(genre) != now.Books[(int)genre])
                ThrowIfDifferent(now.Books[(int)genre], CountOwned(genre), $"{genre} books");
            stored[(int)genre] = CountStored(genre);
        }

        FileLastSave();
    }

    /// <summary>
    /// Compares a reloaded run with the one that was left. It goes on with the evening of a day that had one, and takes
    /// back a day that was left earlier.
    /// </summary>
    public void AuditLoadedRun()
    {
        var left = now;
        ThrowIfDifferent(left.Date, Date.Today.TotalDays, "the date of the loaded run");
        if (!saves.ContainsKey(GameSave.Instance!.lastEdited)) FileLastSave();
        ThrowIf(!saves.TryGetValue(GameSave.Instance.lastEdited, out var saved), "the loaded run was never saved");

        now = saved!.Copy();
        bool isDayTakenBack = left.Today.Place != "" && now.Today.Place == "";
        if (isDayTakenBack)
        {
            ThrowIf(left.Today.IsTradeOver, "a day was lost although its last visitor had gone");
            string loaded = string.Join(' ', GetShelves());
            bool isAsStocked = left.Today.Shelves is not { } stocked || stocked == loaded;
            ThrowIf(!isAsStocked, $"the shelves were stocked with '{left.Today.Shelves}', and now have '{loaded}'");
        }

        string difference = RunAccount.FindDifference(now.Furnishing, Belongings.DescribeFurnishing());
        ThrowIf(difference != "", $"the shop is not as it was saved: {difference}");

        wasReceiving = false;
        Audit();
        AuditRecord(DayData.Today);
        if (now.Today.Place == "") AuditTotals();
    }

    static int CountStored(Genre genre) => Inventory.Instance.storage[(int)genre];

    static int CountOwned(Genre genre)
    {
        int count = CountStored(genre);
        foreach (var shelf in Inventory.Instance.shelfManager.equippedShelves.Values)
            count += shelf.distribution.AsSpan().Count(genre);
        return count;
    }

    /// <summary>Returns how many new books take the place of a sold one, which is what some things are for.</summary>
    static int CountReplacements(Genre sold) => GameplayEffect.activeEffects
        .SelectMany(static thing => thing.iTriggerEffectPairs)
        .SelectMany(static pair => pair.GetEffects())
        .OfType<ReplenishPurchasedBooks>()
        .Count(effect => effect.isActive && (effect.genre == Genre.All || effect.genre == sold));

    static Genre[] GetShelves() =>
    [
        .. Inventory.Instance.shelfManager.equippedShelves.Values
            .OrderBy(static shelf => shelf.shelfID, StringComparer.Ordinal)
            .SelectMany(static shelf => shelf.distribution),
    ];

    void NoteDialogue()
    {
        if (DialogManager.Instance!.character is { } speaker)
            now.Dialogues[speaker.name] = now.Dialogues.GetValueOrDefault(speaker.name) + 1;
    }

    void NoteSave()
    {
        FileLastSave();
        BookNews();
        now.Furnishing = Belongings.DescribeFurnishing();
        lastSave = now.Copy();
    }

    /// <summary>Files the last save under its time stamp, which it has got after it was noted.</summary>
    void FileLastSave()
    {
        if (lastSave is not null) saves[GameSave.Instance!.lastEdited] = lastSave;
        lastSave = null;
    }

    /// <summary>Follows the date, and books what the player has received without the ledger's being told.</summary>
    void BookNews()
    {
        if (Date.Today.TotalDays != now.Date) CloseDay();
        if (!IsReceiving && !wasReceiving) return;

        BookMarks(Inventory.Instance.money - now.Money);
        foreach (var genre in GenreUtility.All)
        {
            BookGrowth(genre, now.Books[(int)genre], stored[(int)genre]);
            stored[(int)genre] = CountStored(genre);
        }
    }

    /// <summary>Books what has become of the books of a genre. Those that went into storage count as bought.</summary>
    void BookGrowth(Genre genre, int ownedBefore, int storedBefore)
    {
        int growth = CountOwned(genre) - ownedBefore;
        now.Books[(int)genre] += growth;
        now.Today.Bought[(int)genre] += Math.Max(0, Math.Min(growth, CountStored(genre) - storedBefore));
    }

    // The game logs what its listeners throw, and a logged error is a fault as well.
    void BookArrival()
    {
        ThrowIf(now.Today.Place != "", "a second shop day has begun on one date");
        var place = Location.Template!;
        now.Today.Place = place.name;
        now.Today.Shelves = isStockingSaved ? string.Join(' ', GetShelves()) : null;
        BookMarks(-place.GetPriceOfAttendance());
    }

    void NoteEndOfTrade()
    {
        if (Location.Current is { IsTradeOver: true }) now.Today.IsTradeOver = true;
    }

    void BookPurchase(SaleContext sale)
    {
        // After advice the bubble shows a success too, but the book was sold on the advice screen.
        if (sale.State is BookResultSuccess purchase)
            BookSale(sale.Genre, purchase.moneyPerBookMultiplier.currentValue);
    }

    void BookAdvice()
    {
        var advice = RecommendationManager.Instance!;
        if (!advice.testResult!.sucess) return;

        now.Today.GoodAdvice++;
        BookSale(advice.genre, priceFactor: 1);
    }

    void BookSale(Genre genre, float priceFactor)
    {
        ThrowIf(now.Today.IsTradeOver, "a book was sold after the last visitor had left");
        now.Books[(int)genre] += CountReplacements(genre) - 1;
        now.Today.Sold[(int)genre]++;
        BookMarks((int)MathF.Round(Inventory.MoneyPerBook.GetValue() * priceFactor));
    }

    void CloseDay()
    {
        ThrowIfDifferent(now.Date + 1, Date.Today.TotalDays, "the next date");
        ThrowIf(!now.Today.IsTradeOver, "the date changed before a day had ended");

        var records = StatisticsData.Instance.days.FindAll(record => record.Day.TotalDays == now.Date);
        ThrowIfDifferent(1, records.Count, "records of the day");
        AuditRecord(records[0]);

        now.BeginDay();
        AuditRecord(DayData.Today);
        AuditTotals();
    }

    void AuditRecord(DayData record)
    {
        var today = now.Today;
        ThrowIfDifferent(now.Date, record.Day.TotalDays, "the date of the day's record");
        ThrowIfDifferent(today.Earned, record.MoneyEarned, "marks earned on the day");
        ThrowIfDifferent(today.Spent, record.MoneySpent, "marks spent on the day");
        ThrowIfDifferent(today.GoodAdvice, record.SuccessfullRecommendations, "good advice on the day");

        string places = string.Join(' ', record.LocationsVisited.Items.Select(static place => place.name));
        ThrowIf(places != today.Place, $"the day at '{today.Place}' is recorded at '{places}'");

        foreach (var genre in GenreUtility.All)
        {
            ThrowIfDifferent(today.Sold[(int)genre], record.BooksSold[(int)genre], $"{genre} sold on the day");
            ThrowIfDifferent(today.Bought[(int)genre], record.BooksBought[(int)genre], $"{genre} bought on the day");
        }
    }

    void AuditTotals()
    {
        int sold = now.SoldBefore + now.BooksSold;
        ThrowIfDifferent(sold, GameState.GetInt(GameState.BooksSoldTotalName), "books sold in the run");
        ThrowIfDifferent(now.Books.Sum(), Inventory.Instance.TotalBooks(), "books by the shelves' counters");

        foreach (var (speaker, count) in now.Dialogues)
            ThrowIfDifferent(count, GameState.GetInt($"{speaker}Dialogs"), $"dialogues with {speaker}");

        foreach (var place in LocationTemplate.All)
        {
            var record = StatisticsData.Instance.locationData.GetValueOrDefault(place.name) ?? new();
            var (days, books) = now.GetPlace(place.name);
            ThrowIfDifferent(days, record.daysAtLocation, $"days at {place.name}");
            foreach (var genre in GenreUtility.All)
                ThrowIfDifferent(books[(int)genre], record.soldBooks[(int)genre], $"{genre} sold at {place.name}");
        }
    }

    /// <summary>What the run has to hold at some moment.</summary>
    sealed class Account
    {
        public int Date { get; private set; }
        public int Days { get; private set; }
        public int Money { get; set; }

        /// <summary>The number of books that the player owns, by genre.</summary>
        public int[] Books { get; private set; } = [];

        /// <summary>The number of books that were sold before the ledger was opened.</summary>
        public int SoldBefore { get; private init; }

        /// <summary>The number of books sold on finished days since then.</summary>
        public int BooksSold { get; private set; }

        /// <summary>The number of dialogues that were heard from each character to the end.</summary>
        public Dictionary<string, int> Dialogues { get; private set; } = [];

        /// <summary>What stood where at the last save, and the layouts.</summary>
        public string Furnishing { get; set; } = "";

        public Day Today { get; private set; } = new();

        /// <summary>The finished days at each place, and the books sold on them by genre.</summary>
        Dictionary<string, (int Days, int[] Sold)> Places { get; set; } = [];

        /// <summary>Takes over what the loaded run holds on the morning of a day.</summary>
        public static Account Open() => new()
        {
            Date = Framework.Date.Today.TotalDays,
            Money = Inventory.Instance.money,
            Books = [.. GenreUtility.All.Select(CountOwned)],
            SoldBefore = GameState.GetInt(GameState.BooksSoldTotalName),
            Dialogues = CMSManager.GetAtomsOfType<Character>().ToDictionary(
                static speaker => speaker.name, static speaker => GameState.GetInt($"{speaker.name}Dialogs")),
            Places = StatisticsData.Instance.locationData.ToDictionary(
                static place => place.Key,
                static place => (place.Value.daysAtLocation, place.Value.soldBooks.ToArray())),
        };

        public (int Days, int[] Sold) GetPlace(string name) =>
            Places.GetValueOrDefault(name, (0, new int[GenreUtility.GENRE_COUNT]));

        /// <summary>Adds today to the finished days, and begins the next one.</summary>
        public void BeginDay()
        {
            var (days, sold) = GetPlace(Today.Place);
            Places[Today.Place] = (days + 1, [.. sold.Zip(Today.Sold, static (before, today) => before + today)]);
            BooksSold += Today.Sold.Sum();
            Date++;
            Days++;
            Today = new();
        }

        public Account Copy()
        {
            var copy = (Account)MemberwiseClone();
            copy.Books = [.. Books];
            copy.Dialogues = new(Dialogues);
            copy.Places = new(Places);
            copy.Today = Today.Copy();
            return copy;
        }
    }

    /// <summary>What has happened since the morning.</summary>
    sealed class Day
    {
        /// <summary>The place at which the shop has arrived, or an empty text.</summary>
        public string Place { get; set; } = "";

        /// <summary>
        /// The genre at every shelf position on arrival, or null if a step of the tutorial has kept them from being
        /// saved.
        /// </summary>
        public string? Shelves { get; set; }

        public bool IsTradeOver { get; set; }
        public int Earned { get; set; }
        public int Spent { get; set; }
        public int GoodAdvice { get; set; }
        public int[] Sold { get; private set; } = new int[GenreUtility.GENRE_COUNT];

        /// <summary>The books that have come into storage.</summary>
        public int[] Bought { get; private set; } = new int[GenreUtility.GENRE_COUNT];

        public Day Copy()
        {
            var copy = (Day)MemberwiseClone();
            copy.Sold = [.. Sold];
            copy.Bought = [.. Bought];
            return copy;
        }
    }
}
