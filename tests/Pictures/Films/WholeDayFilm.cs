using Framework;

namespace Game.Tests;

/// <summary>
/// Films whole shop days as a player sees them, from the opening to the closing of the doors. The filters are names of
/// places and seasons, and one weather. Each day is one contact sheet.
/// </summary>
static class WholeDayFilm
{
    const int Visitors = 18;
    const int Frames = 12, Columns = 3, FrameWidth = 640;
    const float SecondsBetweenFrames = 12;      // the last frame shows the shop without visitors

    public static void Render(Album album)
    {
        string[] places = album.Choose(GameScenes.Places);
        string[] seasons = album.Choose(Enum.GetNames<Date.SeasonEnum>());
        var weather = album.Weather;
        TestCrowd.Invite(Visitors);
        int year = 0;

        foreach (string place in places)
        {
            foreach (string season in seasons)
            {
                album.Game.FastForwardTo(SceneLoader.MAP_SCENE);
                Date.Today.SetDate(9, (int)Enum.Parse<Date.SeasonEnum>(season), ++year);
                TestCrowd.PrepareDay(weather);
                album.Game.FastForwardTo(place).OpenShop();

                var film = album.Film(Frames, Columns, FrameWidth, _ => album.Game.Skip(SecondsBetweenFrames));
                album.Write(film, $"WholeDay-{place}-{season}-{weather}");
            }
        }
    }
}
