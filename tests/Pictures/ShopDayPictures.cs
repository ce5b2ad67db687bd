using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Takes screenshots of the course of one shop day, from the waiting doors to the sums.</summary>
/// <param name="words">The name of a place, and "German" for that language.</param>
sealed class ShopDayPictures(
    GameHost game, SimulatedGamepad gamepad, List<string> words, Action<SKBitmap, string> write)
{
    const float FastForwardSpeed = 6;
    const float FastForwardFrameSeconds = 0.1f;

    public void Render()
    {
        if (words.Contains("German"))
        {
            var loading = LocalizationManager.Setup("de");
            game.Until(() => loading.IsCompleted);
        }

        game.FastForwardTo(GameScenes.Places.FirstOrDefault(words.Contains) ?? GameScenes.Places.First());
        Take("Doors", game.Play(0.6f));
        Take("Doors-Swinging", game.Click("Open_left").Play(0.6f));
        Take("Doors-Gamepad", game.Press(gamepad, GamepadElement.DPadRight).Play(0.5f));

        game.Press(gamepad, GamepadElement.South).UntilPhase(LocationStateType.VisitorPhase);
        FastForward(static () => DayData.Today.GetBooksSold(Genre.All) >= 4 || Location.Current!.IsTradeOver);
        Take("Trade", game.Play(0.3f));
        Take("Menu", game.Press(Key.Escape).Play(0.4f));

        game.Press(Key.Escape);
        FastForward(static () => !CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen").on);
        Take("Closing", game.Play(0.4f));
        Take("Sums-Counting", game.CloseShop().Play(1.4f));
        Take("Sums", game.Play(2));
    }

    static void FastForward(Func<bool> until)
    {
        GameTimeManager.SetGameSpeed(FastForwardSpeed);
        while (!until()) Frame.Step(FastForwardFrameSeconds);
        GameTimeManager.SetGameSpeed(1);
    }

    void Take(string moment, GameHost ready) => write(ready.TakeHighQualityScreenshot(), $"Day-{moment}");
}
