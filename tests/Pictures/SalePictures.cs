/*
 * Crowds a shop with visitors and takes pictures of its sales, either as a film or at chosen
 * moments. Render first opens the shop, and then everything happens in that one running day: each
 * TakeWhen goes on from where the last one stopped, so the order of the moments matters. All
 * waiting after the visitors are in goes through Skip or Frame.Step in fixed steps.
 */
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Takes screenshots of sale bubbles, barks and offers in a crowded shop.</summary>
/// <param name="words">The name of a place, "German" for that language, and "Film" for a series of frames.</param>
sealed class SalePictures(GameHost game, SimulatedGamepad gamepad, List<string> words, Action<SKBitmap, string> write)
{
    const int CrowdSize = 10, FilmFrames = 120;
    const float StepSeconds = 0.1f, FilmFrameSeconds = 0.2f;

    static IEnumerable<SaleBubbleView> Bubbles => World.GetAll<SaleBubbleView>(activeOnly: true);

    public void Render()
    {
        OpenCrowdedShop();
        if (words.Contains("Film"))
        {
            Film();
            return;
        }

        // A lone bark is not enough: a second bubble has to be up at the same time.
        TakeWhen("Bark", static () => Bubbles.Count() > 1 && Bubbles.Any(static view => view.Callout is BarkCard));
        TakeWhen("Offer", static () => Bubbles.Any(static view => view.Offer.IsLarge));

        // The gamepad stays in use from here on, so the picture of the takings comes after this
        // switch too.
        game.Press(gamepad, GamepadElement.DPadUp);
        // The condition holds at once, so this only waits the half second that TakeWhen adds.
        TakeWhen("Offer-Gamepad", static () => true);
        TakeWhen("Takings", static () => Bubbles.Any(static view => view.Callout is TakingsTag));
    }

    void OpenCrowdedShop()
    {
        if (words.Contains("German"))
        {
            var loading = LocalizationManager.Setup("de");
            game.Until(() => loading.IsCompleted);
        }

        // The seed has to be set before the stock and the visitors, which draw on chance, so that
        // runs resemble each other.
        Rng.Source = new(3);
        // Each genre gets 16, except Classic, which gets 0.
        TestShop.Stock([.. GenreUtility.All.Select(static genre => (genre, genre == Genre.Classic ? 0 : 16))]);
        RecommendationRequestManager.Instance.mayShowRecommendation = (Condition)true;
        game.FastForwardTo(GameScenes.Places.FirstOrDefault(words.Contains) ?? "Harbour").OpenShop();
        game.UntilPhase(LocationStateType.VisitorPhase);

        var templates = CMSManager.GetAtomsOfType<VisitorTemplate>().ToList();
        for (int i = 0; i < CrowdSize; i++)
        {
            Location.Current!.VisitorSpawnerInstance!.CreateVisitor(Cards.RandomEntry(templates)!);
            // A second passes after each visitor, so the ten come in over ten seconds instead of
            // all at once.
            Skip(1);
        }
    }

    void Film()
    {
        while (!Bubbles.Any()) Skip(StepSeconds);
        // 120 frames of 0.2 seconds cover 24 seconds of the game. The three digits in the names
        // keep the files in order.
        for (int i = 0; i < FilmFrames; i++)
        {
            Frame.Step(FilmFrameSeconds);
            write(game.TakeScreenshot(), $"Sales-Film-{i:000}");
        }
    }

    void TakeWhen(string moment, Func<bool> hasCome)
    {
        while (!hasCome())
        {
            // Without this check the loop would never end once the visitors' phase is over and the
            // moment has not come.
            if (Location.Current!.currentState > LocationStateType.VisitorPhase)
                throw new InvalidOperationException($"the day ended without the moment '{moment}'");
            Skip(StepSeconds);
        }

        Skip(0.5f);
        write(game.TakeHighQualityScreenshot(), $"Sales-{moment}");
    }

    static void Skip(float seconds)
    {
        // Counting from half a step keeps rounding errors of the sum from adding or losing a step:
        // 0.5 seconds gives 0.05, 0.15, 0.25, 0.35 and 0.45, which is five steps.
        for (float time = StepSeconds / 2; time < seconds; time += StepSeconds) Frame.Step(StepSeconds);
    }
}
