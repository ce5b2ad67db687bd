using Framework;

namespace Game.Tests;

/// <summary>The days of films that compare places and seasons.</summary>
static class FilmedDays
{
    /// <summary>
    /// Goes to each place in each season, in the weather that the words name, and returns what to call the film of the
    /// day that begins there. The words may also choose places and seasons.
    /// </summary>
    public static IEnumerable<string> BeginDays(this Album album, int visitors)
    {
        string[] places = album.Choose(GameScenes.Places);
        string[] seasons = album.Choose(Enum.GetNames<Date.SeasonEnum>());
        var weather = album.Weather;
        TestCrowd.Invite(visitors);
        int year = 0;

        foreach (string place in places)
        {
            foreach (string season in seasons)
            {
                album.Game.FastForwardTo(SceneLoader.MAP_SCENE);
                Date.Today.SetDate(9, (int)Enum.Parse<Date.SeasonEnum>(season), ++year);
                TestCrowd.PrepareDay(weather);
                album.Game.FastForwardTo(place);
                yield return $"{place}-{season}-{weather}";
            }
        }
    }
}
