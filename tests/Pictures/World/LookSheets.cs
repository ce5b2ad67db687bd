using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Renders a sheet for each season with a row of random visitors for every look, and the characters.</summary>
static class LookSheets
{
    const int PeoplePerRow = 14;
    const float Spacing = 1.02f, RowHeight = 2.05f;     // metres

    public static void Render(Album album)
    {
        var rows = CMSManager.GetAtomsOfType<VisitorTemplate>()
            .Union(CMSManager.GetAtomsOfType<SpecialVisitorTemplate>())
            .GroupBy(static visitor => visitor.IsCharacter ? null : visitor.visualizationTemplate)
            .Select(static group => group.ToArray())
            .ToArray();

        foreach (var season in Enum.GetValues<Date.SeasonEnum>())
        {
            Date.Today.SetDate(10, (int)season, 0);
            SetWeather(season == Date.SeasonEnum.Autumn ? Weather.Rain : Weather.Sunny);
            album.Write(RenderSheet(album, rows, season), $"Looks-{season}");
        }
    }

    static void SetWeather(Weather weather) =>
        WeatherManager.SetWeatherTo(CMSManager.GetAtomsOfType<WeatherConfig>().First(day => day.weather == weather));

    static SKBitmap RenderSheet(Album album, VisitorTemplate[][] rows, Date.SeasonEnum season)
    {
        float height = rows.Length * RowHeight;
        PeopleSheet.SetUp(height).Get<Camera>()!.MinAspect = 1.05f;

        Rng.Source = new Random((int)season);
        var people = World.Add(new SceneObject());
        foreach (var (row, kinds) in rows.Index())
        {
            for (int i = 0; i < PeoplePerRow; i++)
            {
                people.Add(new SceneObject
                {
                    LocalPosition = new((i - (PeoplePerRow - 1) / 2f) * Spacing, height - (row + 1) * RowHeight, 0),
                    LocalAngles = new(0, i < PeoplePerRow - 3 ? -15 + i % 3 * 15 : 200, 0),
                    Components = [new CharacterSceneVisualization { visitorTemplate = kinds[i % kinds.Length] }],
                });
            }
        }

        album.Game.Until(() => people.GetAll<Person>().TrueForAll(static person => person.Mesh is not null));
        album.Game.Play(0.05f);
        return album.TakeScreenshot();
    }
}
