/*
 * Plays three requests for advice in a row and takes pictures of their stages. The first is
 * answered with the best book and the second with a poor one that still sells, both by mouse. The
 * shop is then filled again for the third, which is steered by gamepad to a book that gets
 * refused. The seed comes first because the requests and books depend on chance.
 */
using Engine;
using static Game.Tests.TestAdvice;

namespace Game.Tests;

/// <summary>Takes screenshots of requests for advice: two sales by mouse, and a refusal by gamepad.</summary>
static class AdvicePictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        Rng.Source = new(4);
        game.FastForwardTo(album.Place).Skip(0.5f).AskForAdvice("visitor_ShoreLeave");
        album.Take("Advice-Request", after: 1.5f);

        game.Click(ShownBooks.MaxBy(TestAdvice.GetFit)!);
        album.Take("Advice-Book", after: 0.4f);

        game.Click("Advice_Recommend");
        album.Take("Advice-Perfect", after: 0.8f);

        game.Click("Advice_Close");
        album.Take("Advice-Closed", after: 0.5f);

        game.Skip(0.5f).AskForAdvice("visitor_ShoreLeave");
        // A fit from 0 up to 0.5 is a weak match that still sells, whereas the refusal below needs
        // a negative one. First throws if no shown book is in that range.
        game.Click(ShownBooks.First(static book => book.GetFit() is >= 0 and < 0.5f)).Click("Advice_Recommend");
        album.Take("Advice-Sold", after: 0.8f);
        game.Click("Advice_Close");

        TestShop.Fill();
        game.Skip(0.5f).Press(gamepad, GamepadElement.DPadUp).AskForAdvice("visitor_Voices", IsLongAndNamesBook);
        game.Press(gamepad, GamepadElement.RightShoulder).Play(0.3f).Press(gamepad, GamepadElement.DPadDown);
        album.Take("Advice-Gamepad", after: 1.5f);

        while (Manager.SelectedBook!.GetFit() >= 0) game.Press(gamepad, GamepadElement.DPadRight);
        // The loop above stops only on a book with a negative fit, so this press recommends one
        // that the visitor refuses.
        game.Press(gamepad, GamepadElement.South);
        album.Take("Advice-Refused", after: 0.8f);
    }

    /// <summary>
    /// Both must hold, so that the picture shows a long text that also mentions a book.
    /// </summary>
    static bool IsLongAndNamesBook(RecommendationRequest request) =>
        request is { mentionedBooks.Count: > 0, description.Length: > 180 };
}
