namespace Game.Tests;

/// <summary>Films sale bubbles, barks and offers in a crowded shop, and writes a picture for every frame.</summary>
static class SalesFilm
{
    const int Visitors = 30, Frames = 120;
    const float SecondsBetweenFrames = 0.2f;

    public static void Render(Album album)
    {
        ShopDayPictures.PrepareTrade(Visitors);
        var game = album.Game.FastForwardTo(album.Place).OpenShop();
        game.SkipUntil(static () => ShopDayPictures.Bubbles.Count > 0);

        for (int i = 0; i < Frames; i++)
            album.Write(game.Skip(SecondsBetweenFrames).TakeScreenshot(), $"Sales-{i:000}");
    }
}
