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
        foreach (string day in album.BeginDays(Visitors))
        {
            album.Game.OpenShop();
            var film = album.Film(Frames, Columns, FrameWidth, _ => album.Game.Skip(SecondsBetweenFrames));
            album.Write(film, $"WholeDay-{day}");
        }
    }
}
