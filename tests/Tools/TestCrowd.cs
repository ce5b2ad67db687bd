namespace Game.Tests;

/// <summary>Arranges shop days with a chosen number of visitors, for tests and pictures.</summary>
public static class TestCrowd
{
    /// <summary>Makes every following day bring a number of ordinary visitors, of random kinds.</summary>
    public static void Invite(int count)
    {
        VisitorTemplate[] kinds = [.. CMSManager.GetAtomsOfType<VisitorTemplate>()];
        VisitorStack.OnCollectVisitors += (visitors, _) =>
        {
            visitors.Clear();
            visitors.AddRange(Enumerable.Range(0, count).Select(_ => Cards.RandomEntry(kinds)!));
        };
    }

    /// <summary>Fills the shelves, sets today's weather, and lets the wagon into Wrenfold.</summary>
    public static void PrepareDay(Weather weather)
    {
        TestShop.Fill();
        WeatherManager.SetWeatherTo(CMSManager.GetAtomsOfType<WeatherConfig>().First(one => one.weather == weather));
        GameState.SetBool("$wrenfoldOpen", true);
        GameState.SetBool("$wagonHome", true);
    }
}
