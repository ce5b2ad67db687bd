/*
 * Makes the entries that change or examine the running game. The lists of visitors, weathers and
 * genres are filled when their entry is made, whereas the inventory and the current location are
 * looked up at the press, so a button acts on the ones that exist then. Choosing an item from a
 * list does nothing by itself; the entry's button passes it on. Finishing a day and spawning a
 * visitor do nothing without a location.
 */
using Framework;

namespace Game;

// The tab "Gameplay": money, books, items, days, visitors, weather and sales.
public static partial class DebugUIFunctions
{
    [DebugUI("Gameplay", 0)]
    public static DebugUIEntry AddMoney() => new DebugUIButton
    {
        Label = "Add 100 Money",
        OnApply = static _ => Inventory.Instance.money.Add(100),
    };

    /// <summary>
    /// The call takes a list of amounts, built with one 10 for each genre in GenreUtility.All:
    /// three genres would give 10, 10, 10.
    /// </summary>
    [DebugUI("Gameplay", 1)]
    public static DebugUIEntry AddBooks() => new DebugUIButton
    {
        Label = "Add 10 Books of each",
        OnApply = static _ => Inventory.Instance.AddBooksToStorage([.. GenreUtility.All.Select(static _ => 10)]),
    };

    [DebugUI("Gameplay", 1)]
    public static DebugUIEntry OnlyPublicDomainBooks() => new DebugUIEntryToggle
    {
        Label = "Only Public Domain Books",
        OnApplyWithValue = static isOn => BookProfile.publicDomainBooksOnly = isOn,
    };

    [DebugUI("Gameplay", 5)]
    public static DebugUIEntry AddAllItems() => new DebugUIButton
    {
        Label = "Add All Items",
        OnApply = static _ =>
        {
            foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>())
            {
                // Items without a template are passed over and do not become owned.
                if (item.template is not null) item.AddToOwnedSilent();
            }
            // Raised once after the loop, so listeners react to the complete set and not to each
            // item.
            Slots.RaiseOwnedItemsChanged();
        },
    };

    [DebugUI("Gameplay", 5)]
    public static DebugUIEntry AddDay() => new DebugUIButton
    {
        Label = "Add Day",
        OnApply = static entry =>
        {
            // Before the game has started, the press does nothing. Otherwise day 41 becomes day
            // 42. The result is discarded, so nothing here waits for the change of date.
            if (GameInitializerManaged.initialized) _ = GameState.SetDateTo(new(Date.Today.TotalDays + 1));
        },
    };

    [DebugUI("Gameplay", 6)]
    public static DebugUIEntry FinishDay() => new DebugUIButton
    {
        Label = "Finish Day",
        OnApply = static _ => Location.Current?.FinishDay(),
    };

    [DebugUI("Gameplay", 10)]
    public static DebugUIEntry ToggleLocationUI()
    {
        // Looked up once, when the entry is made; the lambda captures it for all later presses.
        var toggle = CMSManager.Get<ScriptableToggle>("toggle_LocationUI Show Hide");
        return new DebugUIButton { Label = "ToggleLocationUI", OnApply = _ => toggle.ToggleState() };
    }

    [DebugUI("Gameplay", 12)]
    public static DebugUIEntry SpawnVisitor()
    {
        var entry = new DebugUICollection<VisitorTemplate>
        {
            Label = "Spawn Visitor",
            OnApplyWithValue = static template =>
            {
                // The pattern also fails if there is no location, so one test covers both null and
                // a wrong phase.
                if (Location.Current is { currentState: LocationStateType.VisitorPhase } day)
                    day.VisitorSpawnerInstance?.CreateVisitor(template);
            },
        };
        entry.SetList([.. CMSManager.GetAtomsOfType<VisitorTemplate>()], static template => template.name);
        return entry;
    }

    [DebugUI("Gameplay", 20)]
    public static DebugUIEntry SetWeather() =>
        CreateWeatherList("Set Weather", static weather => weather.SetAsCurrent());

    [DebugUI("Gameplay", 21)]
    public static DebugUIEntry LogWeather() =>
        CreateWeatherList("Log Days with Weather", static weather => weather.LogOccurencesOfThisThroughoutTheYear());

    [DebugUI("Gameplay", 22)]
    public static DebugUIEntry LogWeatherOfTheYear() => new DebugUIButton
    {
        Label = "Log Weather of the Year",
        OnApply = static _ => WeatherConfig.LogDistributionOverTheYear(),
    };

    [DebugUI("Gameplay", 23)]
    public static DebugUIEntry LogSaleChance()
    {
        var entry = new DebugUICollection<Genre>
        {
            Label = "Log Sale Chance",
            OnApplyWithValue = static genre => SalesCurve.instance.TestGenre(genre),
        };
        entry.SetList(GenreUtility.All, static genre => $"{genre}");
        return entry;
    }

    static DebugUICollection<WeatherConfig> CreateWeatherList(string label, Action<WeatherConfig> apply)
    {
        // A new collection for each call, so the two weather entries keep separate choices.
        var entry = new DebugUICollection<WeatherConfig> { Label = label, OnApplyWithValue = apply };
        entry.SetList([.. CMSManager.GetAtomsOfType<WeatherConfig>()], static weather => weather.name);
        return entry;
    }
}
