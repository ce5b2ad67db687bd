using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Films whole days without visitors, to see what moves in the places by itself. The filters are names of places and
/// seasons, and one weather. Each day is one contact sheet.
/// </summary>
static class LifeFilm
{
    const int Frames = 16, Columns = 4, FrameWidth = 640;
    const float SecondsBetweenFrames = 10.2f;   // all of them together are as long as a shop day

    public static void Render(Album album)
    {
        string[] places = album.Choose(GameScenes.Places);
        string[] seasons = album.Choose(Enum.GetNames<Date.SeasonEnum>());
        string[] weathers = album.Choose(Enum.GetNames<Weather>());
        var weather = weathers is [var named] ? Enum.Parse<Weather>(named) : Weather.Sunny;
        TestCrowd.Invite(0);
        int year = 0;

        foreach (string place in places)
        {
            foreach (string season in seasons)
            {
                album.Game.FastForwardTo(SceneLoader.MAP_SCENE);
                Date.Today.SetDate(9, (int)Enum.Parse<Date.SeasonEnum>(season), ++year);
                TestCrowd.PrepareDay(weather);
                album.Game.FastForwardTo(place);
                UIManager.SetUI(null);
                album.Write(Film(album), $"Life-{place}-{season}-{weather}");
            }
        }
    }

    static SKBitmap Film(Album album)
    {
        var sheet = new ContactSheet(Columns, FrameWidth);
        while (sheet.Count < Frames)
        {
            GameWorldTimeManager.SetTime(sheet.Count / (Frames - 1f));
            album.Game.Skip(SecondsBetweenFrames);
            using var picture = album.TakeScreenshot();
            sheet.Add(picture);
        }
        return sheet.Finish();
    }
}
