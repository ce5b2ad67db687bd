using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Films a crowded day in each place, and writes the frames as one contact sheet a place. The filters are names of
/// places, and one weather.
/// </summary>
static class CrowdFilm
{
    const int Visitors = 37;
    const int Frames = 12, Columns = 3, FrameWidth = 640;
    const float StartSeconds = 45, SecondsBetweenFrames = 1;

    public static void Render(Album album)
    {
        string[] weathers = album.Choose(Enum.GetNames<Weather>());
        var weather = weathers is [var named] ? Enum.Parse<Weather>(named) : Weather.Sunny;
        TestCrowd.Invite(Visitors);

        foreach (string place in album.Choose(GameScenes.Places))
        {
            album.Game.FastForwardTo(SceneLoader.MAP_SCENE);
            Date.Today.Add(1);
            TestCrowd.PrepareDay(weather);
            album.Game.FastForwardTo(place).OpenShop().Skip(StartSeconds);
            album.Write(Film(album), $"Crowd-{place}-{weather}");
        }
    }

    static SKBitmap Film(Album album)
    {
        var sheet = new ContactSheet(Columns, FrameWidth);
        while (sheet.Count < Frames)
        {
            album.Game.Skip(SecondsBetweenFrames);
            using var picture = album.TakeScreenshot();
            sheet.Add(picture);
        }
        return sheet.Finish();
    }
}
