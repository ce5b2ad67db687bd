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
        foreach (string day in album.BeginDays(visitors: 0))
        {
            UIManager.SetUI(null);
            album.Write(album.Film(Frames, Columns, FrameWidth, PassTime), $"Life-{day}");
        }

        void PassTime(int frame)
        {
            GameWorldTimeManager.SetTime(frame / (Frames - 1f));
            album.Game.Skip(SecondsBetweenFrames);
        }
    }
}
