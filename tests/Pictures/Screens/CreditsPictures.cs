/*
 * Opens the credits from the main menu and scrolls through them in equal steps, with a picture
 * after each.
 */
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of the credits, from their beginning to their end.</summary>
static class CreditsPictures
{
    const int Pictures = 6;

    public static void Render(Album album)
    {
        album.Game.Click("Menu_Credits").Play(1);
        album.Take("Credits-Beginning");
        var scroller = UIManager.GetScreen<CreditsScreen>().Get<AutoScrollingRect>()!;
        // The text's height plus one view is the way from its entry to its exit.
        float length = scroller.myScrollRect.Height + scroller.viewPortRect.Height;

        for (int i = 1; i <= Pictures; i++)
        {
            // Each step is an eighth of the length, so the six steps cover three quarters of it,
            // besides what the credits scroll by themselves.
            scroller.ScrollBy(length / (Pictures + 2));
            album.Take($"Credits-{i}", after: 0.3f);
        }
    }
}
