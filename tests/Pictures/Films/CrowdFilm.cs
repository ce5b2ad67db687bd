using Framework;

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
        var weather = album.Weather;
        TestCrowd.Invite(Visitors);

        foreach (string place in album.Choose(GameScenes.Places))
        {
            album.Game.FastForwardTo(SceneLoader.MAP_SCENE);
            Date.Today.Add(1);
            TestCrowd.PrepareDay(weather);
            album.Game.FastForwardTo(place).OpenShop().Skip(StartSeconds);

            var film = album.Film(Frames, Columns, FrameWidth, _ => album.Game.Skip(SecondsBetweenFrames));
            album.Write(film, $"Crowd-{place}-{weather}");
        }
    }
}
