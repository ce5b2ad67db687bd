/*
 * Plays one continuous session and calls take at each state worth a picture, so every step relies
 * on the screen that the one before it left. The mouse part runs from the request to the closed
 * screen. The language is then switched, and a second request is answered by gamepad with a badly
 * fitting book.
 */
using Engine;
using static Game.Tests.TestAdvice;

namespace Game.Tests;

/// <summary>Paints the recommendation screen in its states: by mouse in English, and by gamepad in German.</summary>
static class AdvicePictures
{
    const string Place = "Harbour";

    public static void Render(GameHost game, SimulatedGamepad gamepad, Action<string> take)
    {
        // The fixed seed makes random choices repeat from run to run.
        Rng.Source = new(4);
        game.FastForwardTo(Place).Play(0.5f).AskForAdvice("visitor_ShoreLeave").Play(1.5f);
        take("Advice-Request");

        game.Click(ShownBooks.MaxBy(TestAdvice.GetFit)!).Play(0.4f);
        take("Advice-Book");

        game.Click("Advice_Recommend").Play(0.8f);
        take("Advice-Sold");

        game.Click("Advice_Close").Play(0.5f);
        take("Advice-Closed");

        TestShop.Fill();
        SettingID.Language.TrySetValue("de");
        game.Until(static () =>
            LocalizationManager.currentLanguage == "de" && !LocalizationManager.IsSwitchingLanguage);
        game.Play(0.5f).Press(gamepad, GamepadElement.DPadUp).AskForAdvice("visitor_Voices", IsLongAndNamesBook);
        game.Press(gamepad, GamepadElement.RightShoulder).Play(0.3f).Press(gamepad, GamepadElement.DPadDown).Play(1.5f);
        take("Advice-Gamepad-German");

        while (Manager.SelectedBook!.GetFit() >= 0) game.Press(gamepad, GamepadElement.DPadRight);
        // The loop above has stopped at a book with a negative fit, so this press gets the
        // recommendation refused.
        game.Press(gamepad, GamepadElement.South).Play(0.8f);
        take("Advice-Refused-German");
    }

    static bool IsLongAndNamesBook(RecommendationRequest request) =>
        request is { mentionedBooks.Count: > 0, description.Length: > 210 };
}
