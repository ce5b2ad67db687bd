using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of every place in every season and light: at four hours, and behind the menu. The filters are
/// names of places, seasons, lights and moments. What comes and goes, such as BandDay, is there if its model is named.
/// The word "Open" opens the shop.
/// </summary>
static class PlacePictures
{
    const string Menu = "Menu";
    const int Day = 9;                          // far from feasts and from the change of seasons
    const int MaxYears = 1000;                  // enough for the rarest combination to come up
    const float OpeningSeconds = 1.5f;
    const int ThumbnailWidth = 480;

    static readonly Dictionary<string, float> hours =
        new() { ["Morning"] = 0, ["Noon"] = 0.4f, ["Dusk"] = 0.82f, ["Night"] = 1 };

    /// <summary>Writes each screenshot, and for each place a contact sheet with one row per day.</summary>
    public static void Render(Album album)
    {
        string[] places = album.Choose(GameScenes.Places);
        string[] seasons = album.Choose(Enum.GetNames<Date.SeasonEnum>());
        string[] moments = album.Choose([.. hours.Keys, Menu]);
        string[] lights = album.Choose(CMSManager.GetAtomsOfType<LightGradients>().Select(NameOf));
        bool isOpen = album.Mentions("Open");
        var days = seasons.SelectMany(_ => lights, static (season, light) => (season, light));

        TestCrowd.OpenWrenfold();
        TestCrowd.Invite(0);
        TestShop.Fill();
        foreach (var prop in CMSManager.GetAtomsOfType<SceneObjectContentAtom>())
        {
            if (album.Mentions(prop.model.Name)) prop.conditional = (Condition)true;
        }

        foreach (string place in places)
        {
            var sheet = new ContactSheet(moments.Length, ThumbnailWidth);
            foreach (var (season, light) in days)
            {
                if (!TryGoToDay(place, Enum.Parse<Date.SeasonEnum>(season), light)) continue;
                foreach (var (i, moment) in moments.Index())
                {
                    if (moment == Menu) album.Game.FastForwardTo(SceneLoader.MAIN_MENU_SCENE);
                    else if (i == 0) GoTo(album.Game, place, isOpen);

                    var picture = Take(album, moment);
                    sheet.Add(picture);
                    album.Write(picture, $"{place}-{season}-{light}-{moment}");
                }
            }
            if (sheet.Count == 0)
                Console.Error.WriteLine($"{place}: no day of the chosen seasons ever has the chosen light");
            if (sheet.Count > 1) album.Write(sheet.Finish(), $"{place}-Sheet");
        }
    }

    static string NameOf(LightGradients light) => light.name["light_".Length..];

    /// <summary>
    /// Searches the years for a day whose random light and menu backdrop are the wanted ones, and makes it today.
    /// Returns false for a combination that never occurs, such as snow in summer.
    /// </summary>
    static bool TryGoToDay(string place, Date.SeasonEnum season, string light)
    {
        // The evening of the picture before would keep its weather on every date.
        Date.Today.Add(1);
        TestCrowd.BeginDay();
        for (int year = 1; year < MaxYears; year++)
        {
            Date.Today.SetDate(Day, (int)season, year);
            if (GameScenes.PlaceOfToday == place && NameOf(LightGradients.currentGradient!) == light) return true;
        }
        return false;
    }

    static void GoTo(GameHost game, string place, bool isOpen)
    {
        TestCrowd.BeginDay();
        game.FastForwardTo(place);
        if (isOpen) game.OpenShop().Play(OpeningSeconds);
    }

    static SKBitmap Take(Album album, string moment)
    {
        if (hours.TryGetValue(moment, out float time))
        {
            UIManager.SetUI(null);
            GameWorldTimeManager.SetTime(time);
        }
        album.Game.Play(0.3f);
        return album.TakeScreenshot();
    }
}
