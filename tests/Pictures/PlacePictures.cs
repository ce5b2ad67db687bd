using SkiaSharp;

namespace Game.Tests;

/// <summary>Takes screenshots of every place in every season and light: at four hours, and behind the menu.</summary>
/// <param name="words">Filters: names of places, seasons, lights or moments.</param>
sealed class PlacePictures(GameHost game, List<string> words, Action<SKBitmap, string> write)
{
    const string Menu = "Menu";
    const int Day = 9;                          // far from feasts and from the change of seasons
    const int MaxYears = 1000;                  // enough for the rarest combination to come up
    const int ThumbnailWidth = 480;

    static readonly Dictionary<string, float> hours =
        new() { ["Morning"] = 0, ["Noon"] = 0.45f, ["Dusk"] = 0.82f, ["Night"] = 1 };

    /// <summary>Writes each screenshot, and for each place a contact sheet with one row per day.</summary>
    public void Render()
    {
        string[] places = Choose(GameScenes.Places);
        string[] seasons = Choose(Enum.GetNames<Date.SeasonEnum>());
        string[] moments = Choose([.. hours.Keys, Menu]);
        string[] lights = Choose(CMSManager.GetAtomsOfType<LightGradients>().Select(NameOf));
        var days = seasons.SelectMany(_ => lights, static (season, light) => (season, light));
        if (words.Except([.. places, .. seasons, .. lights, .. moments]).FirstOrDefault() is { } unknown)
            throw new ArgumentException($"'{unknown}' is no place, season, light or moment");

        OpenWrenfold();
        foreach (string place in places)
        {
            List<SKBitmap> thumbnails = [];
            foreach (var (season, light) in days)
            {
                if (!TryGoToDay(place, Enum.Parse<Date.SeasonEnum>(season), light)) continue;
                foreach (var (i, moment) in moments.Index())
                {
                    if (moment == Menu) game.FastForwardTo(SceneLoader.MAIN_MENU_SCENE);
                    else if (i == 0) game.FastForwardTo(place);

                    using var picture = Take(moment);
                    write(picture, $"{place}-{season}-{light}-{moment}");
                    thumbnails.Add(ToThumbnail(picture));
                }
            }
            if (thumbnails.Count > 1) WriteSheet(thumbnails, moments.Length, $"{place}-Sheet");
            thumbnails.ForEach(static picture => picture.Dispose());
        }
    }

    /// <summary>Puts the village in the place of the Fold, as the end of the story does.</summary>
    public static void OpenWrenfold()
    {
        GameState.SetBool("$wrenfoldOpen", true);
        GameState.SetBool("$wagonHome", true);
    }

    static SKBitmap ToThumbnail(SKBitmap picture) => picture.Resize(
        new SKSizeI(ThumbnailWidth, ThumbnailWidth * picture.Height / picture.Width),
        new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    static string NameOf(LightGradients light) => light.name["light_".Length..];

    /// <summary>Returns the names that the filters mention, or all names if they mention none.</summary>
    string[] Choose(IEnumerable<string> all) => all.Any(words.Contains) ? [.. all.Where(words.Contains)] : [.. all];

    /// <summary>
    /// Searches the years for a day whose random light and menu backdrop are the wanted ones, and makes it today.
    /// Returns false for a combination that never occurs, such as snow in summer.
    /// </summary>
    static bool TryGoToDay(string place, Date.SeasonEnum season, string light)
    {
        for (int year = 1; year < MaxYears; year++)
        {
            Date.Today.SetDate(Day, (int)season, year);
            if (GameScenes.PlaceOfToday == place && NameOf(LightGradients.currentGradient!) == light) return true;
        }
        return false;
    }

    SKBitmap Take(string moment)
    {
        if (hours.TryGetValue(moment, out float time))
        {
            UIManager.SetUI(null);
            GameWorldTimeManager.SetTime(time);
        }
        return game.Play(0.3f).TakeHighQualityScreenshot();
    }

    void WriteSheet(List<SKBitmap> pictures, int columns, string name)
    {
        int height = pictures[0].Height;
        using var sheet = new SKBitmap(ThumbnailWidth * columns, height * pictures.Count / columns);
        using var canvas = new SKCanvas(sheet);
        foreach (var (i, picture) in pictures.Index())
        {
            var position = new SKPoint(i % columns * ThumbnailWidth, i / columns * height);
            canvas.DrawBitmap(picture, position.X, position.Y, SKSamplingOptions.Default);
        }
        write(sheet, name);
    }
}
