using Framework;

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
        var weather = album.Weather;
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
                album.Write(album.Film(Frames, Columns, FrameWidth, PassTime), $"Life-{place}-{season}-{weather}");
            }
        }

        void PassTime(int frame)
        {
            GameWorldTimeManager.SetTime(frame / (Frames - 1f));
            album.Game.Skip(SecondsBetweenFrames);
        }
    }
}
