using System.Collections;
using Engine;
using Framework;
using static Game.SaleBubbleVisualization;

namespace Game;

/// <summary>
/// Paces a sale bubble from its opening to its closing by the <see cref="DayClock"/>: it pings the sale sequence, shows
/// each result, waits for offers and wraps up. It never waits for anything that is drawn.
/// </summary>
public sealed class SaleBubbleTimeline(SaleBubble bubble, SalePointConfig config) : Component
{
    // Moments of the wrap-up, as fractions of its length.
    const float BagAt = 0.04f, TakingsAt = 0.38f, FoldAt = 0.8f;

    SaleBubbleVisualization Vis => bubble.saleBubbleVisualization;
    SaleBubbleCard Card => Vis.View.Card;
    SaleContext Context => bubble.Context!;

    bool HasVisitor => Context.Instance.Exists();

    /// <summary>Whether the sale sequence waits for a ping. To an offer, a ping would be the acceptance.</summary>
    bool CanPing => HasVisitor && Context.State is not (null or BookRecommendation);

    protected override void OnEnabled() => StartCoroutine(Play());

    IEnumerator Play()
    {
        yield return new DaySeconds(config.openSeconds);

        while (CanPing)
        {
            yield return Search();
            yield return ShowResult(wasSearching: true);
            if (!Vis.RequestRecommendation) continue;

            yield return AwaitAdvice();
            yield return ShowResult(wasSearching: false);
        }

        if (HasVisitor) yield return WrapUp();
        bubble.TurnOff();
    }

    /// <summary>Shows what the visitor is doing until the next ping is due, and then gives that ping.</summary>
    IEnumerator Search()
    {
        if (Context.State is BookSaleTestBase test)
        {
            if (!Card.IsSearching) ScriptableEvent.TryInvoke("event_OnStartSearching");
            Card.ShowSearch(Context.Genre, (Context.evaluationPing + 1f) / test.MaxPingItterations);
        }
        else if (Vis.MiscSale)
        {
            Vis.ApplyMiscStepIcon();
        }

        yield return new DaySeconds(config.pingSeconds);
        if (CanPing) bubble.CheckForSale();
    }

    IEnumerator ShowResult(bool wasSearching)
    {
        var result = Vis.TakeResult();
        if (result == Result.None) yield break;

        if (result == Result.Success)
        {
            Card.ShowSuccess();
            Vis.SpawnPreparedStackObject();
            ScriptableEvent.TryInvoke("event_OnShowBookSuccess");
        }
        else
        {
            int stock = Inventory.Instance.shelfManager.GetTotalGenreAmount(Context.Genre);
            Card.ShowFailure(isSoldOut: wasSearching && stock <= 0);
            ScriptableEvent.TryInvoke("event_OnShowBookFailed");
        }

        yield return new DaySeconds(config.resultSeconds);
    }

    /// <summary>Shows the offer and waits until it has run out, or has been answered and the screen has gone.</summary>
    IEnumerator AwaitAdvice()
    {
        Vis.AddToIdleRequests();
        ScriptableEvent.TryInvoke("event_OnShowRecommendationRequest");

        while (Vis.IsOfferWaiting && HasVisitor) yield return null;
        if (Vis.IsOfferWaiting) Vis.CompleteRecommendation(success: false);

        // The day stands still meanwhile, so nobody else pays.
        var isAdvising = RecommendationManager.GetRecommendationStateToggle();
        int moneyBefore = Inventory.Instance.money;
        while (Vis.UserStartedRecommendation && isAdvising.on) yield return null;
        Vis.AddTakings(Inventory.Instance.money - moneyBefore);

        // The screen can be closed without an answer.
        if (Vis.RequestRecommendation) Vis.CompleteRecommendation(success: false);
        if (Vis.UserStartedRecommendation) Vis.ShowReply();
        else Card.FadeIcon();
    }

    IEnumerator WrapUp()
    {
        yield return WaitFor(BagAt);
        if (Vis.HasStack) Card.ShowBag();
        else if (Vis.Aborted) Card.FadeIcon();

        yield return WaitFor(TakingsAt - BagAt);
        if (Vis.Takings > 0) Vis.View.ShowTakings(Vis.Takings);

        yield return WaitFor(FoldAt - TakingsAt);
        Vis.View.Close();

        yield return WaitFor(1 - FoldAt);

        DaySeconds WaitFor(float fraction) => new(fraction * config.wrapUpSeconds);
    }
}
