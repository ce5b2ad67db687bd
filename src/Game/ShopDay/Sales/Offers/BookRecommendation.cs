using Engine;
using Framework;

namespace Game;

/// <summary>
/// The sale step in which a visitor asks for advice. Starting it shows the offer, and updating it accepts the
/// offer and opens the advice screen, so it must never be pinged.
/// </summary>
public sealed class BookRecommendation : ISaleState
{
    /// <summary>Lets a sale sequence go on after good advice, and ends it after bad advice or none.</summary>
    public static void CompleteRecommendation(SaleContext context)
    {
        var screen = RecommendationManager.Instance!;
        bool isSuccess = screen.testResult is { normalizedSucess: >= 0 };
        if (isSuccess)
        {
            SaleManager.RaiseSaleSuccess(context);
            context.Count++;

            // The next test is not started: it keeps the pings of the failed one, and so decides quickly.
            context.State = context.GetSalesTest();
            context.Vis.SetTested(screen.genre);
            context.Vis.AddGenreToStack(screen.genre);
        }
        else
        {
            context.State = null;
        }

        context.Vis.CompleteRecommendation(isSuccess);
    }

    public void StartState(SaleContext context)
    {
        if (context is not { LastTest: BookSaleTestBase, TasteProfile: not null }) return;

        var situation = new LocaTagRequest().Add(LocaLutTags.Recomm_Prompt).AddSale(context);
        if (situation.TryGetMatch(out var prompt)) context.Vis.SetRecommendation(true, prompt.myKey);
        else Log.Warning($"Could not find a recommendation for {context.Template}");
    }

    public void UpdateState(SaleContext context)
    {
        if (context.LastTest is not BookSaleTestBase) return;

        // The shelves may have changed since the offer was made.
        context.TasteProfile = context.Template.GetInstance(context.Genre) ?? context.TasteProfile;
        if (context.TasteProfile is not { } taste || RecommendationManager.Instance is not { } screen) return;

        context.Vis.StartRecommendation();
        screen.source = context.Instance;
        screen.RequestAndStart(new RecommendationRequest(taste, context.Template));
        AwaitAnswer(screen, context);
    }

    static void AwaitAnswer(RecommendationManager screen, SaleContext context)
    {
        var bubble = context.Bubble;
        var visitor = context.Instance;
        screen.onRecommend += OnAnswer;

        void OnAnswer()
        {
            screen.onRecommend -= OnAnswer;

            // If the screen or the scene was left without an answer, this one is meant for a later visitor.
            if (screen.source != visitor || bubble.Context?.Instance != visitor) return;

            CompleteRecommendation(context);
        }
    }
}
