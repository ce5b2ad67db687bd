namespace Game;

/// <summary>
/// The sale step that follows a search in vain. The visitor may complain, and then either asks for advice or
/// leaves.
/// </summary>
public sealed class BookResultFailed : ISaleState
{
    const float SoldOutBarkModifier = 2;
    const int MaxPurchasesForSoldOutBark = 2;
    const float PoorChance = 0.3f;              // a first search below this chance is worth a complaint
    const float CharacterLookAhead = 0.1f;      // story characters may ask this much of the day's visitors early

    /// <summary>Whether the visitor may ask for advice after finding nothing.</summary>
    public bool allowRecommendation = true;

    /// <summary>The sale step with which the visitor asks for advice.</summary>
    public ISaleState recommendationState = new BookRecommendation();

    /// <summary>
    /// Returns whether a visitor may ask for advice: there are books, the visitor has had none, and the
    /// day's pacing allows another request.
    /// </summary>
    public static bool ShouldShowRecommendation(SaleContext context)
    {
        bool hasBooks = Inventory.Instance.shelfManager.GetTotalGenreAmount(Genre.All) > 0;
        if (context.Instance.recommended || !hasBooks) return false;

        float lookAhead = context.Template is SpecialVisitorTemplate ? CharacterLookAhead : 0;
        return RecommendationRequestManager.Instance.MayRecommend(lookAhead, context.Instance.NormalizedVisitorIndex);
    }

    /// <summary>Chooses the taste for a visitor's request. Returns false if none fits the shelves.</summary>
    public static bool TryAssignRecommendationProfile(SaleContext context)
    {
        context.TasteProfile = context.Template.GetInstance(context.Genre);
        return context.TasteProfile is not null;
    }

    public void StartState(SaleContext context)
    {
        SaleManager.RaiseSaleFailed(context);
        context.Vis.SetFailure();
        Complain(context);

        bool asks = allowRecommendation && ShouldShowRecommendation(context) && TryAssignRecommendationProfile(context);
        if (asks) RecommendationRequestManager.Instance.OnShowRecommendationOffer();
        context.Enter(asks ? recommendationState : null);
    }

    static void Complain(SaleContext context)
    {
        if (context.Genre is Genre.None) return;        // the visitor has no second favourite

        var salePoint = context.Bubble.myManager;
        var barks = context.Template.barks;
        if (Inventory.Instance.shelfManager.GetTotalGenreAmount(context.Genre) <= 0)
        {
            if (salePoint.ShouldShowBark(SoldOutBarkModifier) && context.Count <= MaxPurchasesForSoldOutBark)
                context.Vis.SetBark(barks?.GetNoBooksBark(context.Genre) ?? "");
            return;
        }

        bool hadPoorChance = context is { Count: 0, LastTest: BookSaleTestBase test }
            && test.GetCurrentChance(context) < PoorChance;
        if (hadPoorChance && salePoint.ShouldShowBark(1))
            context.Vis.SetBark(barks?.GetFailureBark(context.Genre) ?? "");
    }
}
