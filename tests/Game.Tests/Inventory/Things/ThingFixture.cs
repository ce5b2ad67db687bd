using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// A stocked wagon at the market. Its doors stay shut, so that nobody comes but the visitors whom a test sends. It
/// brings about whatever the things of the shop wait for, and measures what they have changed.
/// </summary>
public sealed class ThingFixture : IDisposable
{
    const string Market = "MarketSquare";
    const int MarksPerBook = 10;

    readonly GameHost game = new() { FrameSeconds = 1 / 20f };
    int booksSold, visitorsLeft;

    public ThingFixture()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Rng.Source = new LowRolls();
        TestShop.Fill();

        // The weather and the season have effects of their own.
        foreach (var effect in CMSManager.GetAtomsOfType<ContentGameplayEffect>())
        {
            effect.condition.Dispose();
            effect.gameplayEffect.Dispose();
        }

        // The first visitors of the first day have rules of their own.
        Date.Today.AdvanceByOne();

        Inventory.OnSale += _ => booksSold++;
        Visitor.OnVisitorLeftShop += _ => visitorsLeft++;
        BeginDay();
        SetWeather(Weather.Sunny);
    }

    static Location Day => Location.Current!;

    public void Dispose() => game.Dispose();

    /// <summary>Lets a test run the game on its own thread, until <see cref="Detach"/>.</summary>
    public void Attach() => game.Attach();

    public void Detach() => game.Detach();

    public void Play(float seconds) => game.Play(seconds);

    /// <summary>Lets something happen in the shop, such as "Rain", "Kids sold" or "evening".</summary>
    public void BringAbout(string occasion)
    {
        switch (occasion.Split(' '))
        {
            case ["half", ..]:
                Location.VisitorsToday = 2 * (Location.VisitorsInShopToday + 1);
                SendVisitor("Poet", static () => Location.VisitorsInShopToday);
                break;
            case ["last", ..]:
                Location.VisitorsToday = Location.VisitorsSpawnedToday + 1;
                SendVisitor("Poet", static () => Location.VisitorsSpawnedToday);
                break;
            case ["visitor", "leaves"]:
                SendVisitor("Poet", () => visitorsLeft);
                break;
            case [var kind, "buys"]:
                SendVisitor(kind, () => booksSold);
                break;
            case [var genre, "sold"]:
                Inventory.Instance.SellBook(Enum.Parse<Genre>(genre), 1, out _);
                break;
            case ["press", var item]:
                new GameplayActionInspector { ActionHash = item.ToHash() }.Click();
                break;
            case ["advice"]:
                GiveAdvice();
                break;
            case ["evening"]:
                Day.FinishDay();
                game.UntilIn(SceneLoader.MAP_SCENE);
                BeginDay();
                break;
            default:
                SetWeather(Enum.Parse<Weather>(occasion));
                break;
        }

        Play(0.1f);
    }

    /// <summary>Measures what things change for as long as they stand in the shop.</summary>
    public static Dictionary<string, int> MeasureShop()
    {
        var visitors = new VisitorStack();
        visitors.InitVisitorList(CMSManager.Get<BoostableProperty>("property_Visitors").GetValue());
        using var slots = ShopManager.CurrentShopSlots!.GetAllSubSlots();
        return new(GenreUtility.All.Select(static genre => KeyValuePair.Create($"{genre}", Get($"{genre}"))))
        {
            ["requests"] = Get("RecommendationsPerDay"),
            ["price"] = Get("MoneyPerBook"),
            ["least chance"] = Get("MinSaleChance"),
            ["fee"] = Get("FeeMarketSquare"),
            ["visitors"] = visitors.VisitorsToday,
            ["slots"] = slots.Count,
        };

        static int Get(string property) => CMSManager.Get<BoostableProperty>($"property_{property}").GetValueInt();
    }

    /// <summary>Measures what things give for good: marks beyond the takings, and books beyond those bought.</summary>
    public Dictionary<string, int> MeasureGifts() => new()
    {
        ["marks"] = Inventory.Instance.money - MarksPerBook * booksSold,
        ["books"] = Inventory.Instance.TotalBooks() + booksSold,
    };

    /// <summary>Describes the differences between two measurements, such as "Fantasy -5, Travel +15".</summary>
    public static string Compare(Dictionary<string, int> before, Dictionary<string, int> after)
    {
        var changes = before.Keys.Select(name => (Name: name, By: after[name] - before[name])).ToList();
        var genres = changes[..GenreUtility.GENRE_COUNT];
        if (genres.TrueForAll(genre => genre.By != 0 && genre.By == genres[0].By))
        {
            changes.RemoveRange(0, genres.Count);
            changes.Insert(0, ("all genres", genres[0].By));
        }

        return string.Join(", ",
            from change in changes
            where change.By != 0
            select $"{change.Name} {change.By.ToIntString(showPlus: true)}");
    }

    void BeginDay() => game.GoTo(Market).UntilPhase(LocationStateType.OpeningPhase);

    /// <summary>Lets a visitor come, and sends them away as soon as a count has gone up.</summary>
    void SendVisitor(string kind, Func<int> count)
    {
        int before = count();
        Day.VisitorSpawnerInstance!.CreateVisitor(CMSManager.Get<VisitorTemplate>($"visitor_{kind}"));
        game.Until(() => count() > before);
        Day.DespawnAllVisitors();
        game.Until(static () => SaleManager.BubblesInUseGlobal == 0);
    }

    void GiveAdvice()
    {
        game.AskForAdvice("visitor_ShoreLeave").Click(TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)!);
        game.Click("Advice_Recommend").Play(0.5f).Click("Advice_Close").Play(1);
        Day.DespawnAllVisitors();
    }

    static void SetWeather(Weather weather) =>
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>($"weather_{weather}"));
}
