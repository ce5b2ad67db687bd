using Framework;

namespace Game.Tests;

/// <summary>Arranges shop days with a chosen number of visitors, for tests and pictures.</summary>
public static class TestCrowd
{
    public const string BusiestPlace = "MarketSquare";

    /// <summary>The number of visitors in view that makes a day busy.</summary>
    public const int BusyVisitors = 12;

    const int VisitorsOfBusyDay = 40;

    /// <summary>Makes every following day bring a crowd, in which visitors ask for advice.</summary>
    public static void InviteBusyDays()
    {
        Invite(VisitorsOfBusyDay);
        RecommendationRequestManager.Instance.mayShowRecommendation = (Condition)true;
    }

    /// <summary>Steps frames until <see cref="BusyVisitors"/> visitors are in view.</summary>
    public static GameHost UntilBusy(this GameHost game) => game.Until(static () => CountInView() >= BusyVisitors);

    /// <summary>Returns the number of visitors whom the main camera sees.</summary>
    public static int CountInView() => Location.Current?.VisitorSpawnerInstance?.Object.Children
        .Count(static visitor => MainCamera.IsPointVisible(visitor.Position)) ?? 0;

    /// <summary>Makes every following day bring a number of ordinary visitors.</summary>
    /// <param name="kind">The template of all of them. By default each is of a random kind.</param>
    public static void Invite(int count, string? kind = null)
    {
        VisitorTemplate[] kinds = kind is null
            ? [.. CMSManager.GetAtomsOfType<VisitorTemplate>()]
            : [CMSManager.Get<VisitorTemplate>(kind)];
        VisitorStack.OnCollectVisitors += (shares, _) =>
        {
            shares.Clear();
            shares.AddRange(Enumerable.Range(0, count)
                .Select(_ => new VisitorShare("crowd", 1, [new() { Template = Cards.RandomEntry(kinds), count = 1 }])));
        };
    }

    /// <summary>Disables all dialogues that come by themselves, and with them the visits of the characters.</summary>
    public static void CancelDialogues()
    {
        foreach (var snippet in CMSManager.GetAtomsOfType<DialogSnippet>())
        {
            if ((snippet.layer & (DialogLayer.InShop | DialogLayer.Cutscene)) != 0) snippet.priority = -1;
        }
    }

    /// <summary>
    /// Begins the record of a date that a test has set. Without it, the shop would go on with its last day, even in the
    /// middle of the evening.
    /// </summary>
    public static void BeginDay()
    {
        if (!DayData.Today.Day.IsToday) DayData.QueueNew(Date.Today);
    }

    /// <summary>Begins today, fills the shelves, sets the weather, and lets the wagon into Wrenfold.</summary>
    public static void PrepareDay(Weather weather)
    {
        BeginDay();
        TestShop.Fill();
        WeatherManager.SetWeatherTo(CMSManager.GetAtomsOfType<WeatherConfig>().First(one => one.weather == weather));
        OpenWrenfold();
    }

    /// <summary>Puts Wrenfold on the map, unannounced, and lets the wagon into it, as after the story's end.</summary>
    public static void OpenWrenfold()
    {
        Inventory.Instance.UnlockedLocations.Add(CMSManager.Get<LocationTemplate>("location_Wrenfold"));
        GameState.SetBool("$wrenfoldOpen", true);
        GameState.SetBool("$wagonHome", true);
    }
}
