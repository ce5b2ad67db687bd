using SkiaSharp;

namespace Game.Tests;

/// <summary>Every place in every season and every light that a day can have there: from morning to night, and behind the main menu.</summary>
/// <param name="words">Narrow it down to some places, seasons, lights or moments.</param>
sealed class PlacePictures(GameHost game, List<string> words, Action<SKBitmap, string> write)
{
    const string Menu = "Menu";
    const int Day = 9, Years = 1000;            // far from feasts and from the change of seasons; enough for the rarest lot to come up
    const int SmallWidth = 480;                 // of a picture on a sheet

    static readonly Dictionary<string, float> hours = new() { ["Morning"] = 0, ["Noon"] = 0.45f, ["Dusk"] = 0.82f, ["Night"] = 1 };

    /// <summary>Writes each picture, and for each place a sheet of them with a row for every day.</summary>
    public void Paint()
    {
        string[] places = Choose(GameScenes.Places), seasons = Choose(Enum.GetNames<Date.SeasonEnum>()), moments = Choose([.. hours.Keys, Menu]);
        string[] lights = Choose(CMSManager.GetAtomsOfType<LightGradients>().Select(NameOf));
        if (words.Except([.. places, .. seasons, .. lights, .. moments]).FirstOrDefault() is { } stranger)
            throw new ArgumentException($"'{stranger}' is no place, season, light or moment");
        foreach (string place in places)
        {
            List<SKBitmap> small = [];
            foreach (var (season, light) in seasons.SelectMany(_ => lights, static (season, light) => (season, light)))
            {
                if (!TryGoToDay(place, Enum.Parse<Date.SeasonEnum>(season), light)) continue;
                foreach (var (i, moment) in moments.Index())
                {
                    if (i == 0 || moment == Menu) game.FastForwardTo(moment == Menu ? SceneLoader.MAIN_MENU_SCENE : place);
                    using var picture = Take(moment);
                    write(picture, $"{place}-{season}-{light}-{moment}");
                    small.Add(picture.Resize(new SKSizeI(SmallWidth, SmallWidth * picture.Height / picture.Width), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
                }
            }
            if (small.Count > 1) WriteSheet(small, moments.Length, $"{place}-Sheet");
            small.ForEach(static picture => picture.Dispose());
        }
    }

    static string NameOf(LightGradients light) => light.name["light_".Length..];

    /// <summary>Those that are asked for, or else all.</summary>
    string[] Choose(IEnumerable<string> all) => all.Any(words.Contains) ? [.. all.Where(words.Contains)] : [.. all];

    /// <summary>The light, and the place behind the menu, are drawn by lot. There is no snow in summer, however long one waits.</summary>
    static bool TryGoToDay(string place, Date.SeasonEnum season, string light)
    {
        for (int year = 1; year < Years; year++)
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
        using var sheet = new SKBitmap(SmallWidth * columns, height * pictures.Count / columns);
        using var canvas = new SKCanvas(sheet);
        foreach (var (i, picture) in pictures.Index()) canvas.DrawBitmap(picture, i % columns * SmallWidth, i / columns * height, SKSamplingOptions.Default);
        write(sheet, name);
    }
}
