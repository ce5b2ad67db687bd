using Engine;
using Framework;

namespace Game;

/// <summary>The sale step that follows a successful search: the visitor buys one book of the tested genre.</summary>
public sealed class BookResultSuccess : ISaleState
{
    /// <summary>The factor by which the price of the sold book is multiplied.</summary>
    public DynamicFloat moneyPerBookMultiplier = 1;

    /// <summary>Whether the visitor goes on to another sale test after the purchase, instead of leaving.</summary>
    public bool retriesAfter = true;

    public void StartState(SaleContext context)
    {
        var genre = context.Genre;
        int moneyBefore = Inventory.Instance.money;

        SaleManager.RaiseSaleSuccess(context);
        context.Count++;
        context.Vis.SetSuccess(enableStack: true);
        context.Vis.AddGenreToStack(genre);

        Location.CountSale(genre);
        bool isSold = Inventory.Instance.SellBook(genre, moneyPerBookMultiplier.currentValue, out int bookId);
        if (isSold && context.Bubble.myManager.ShouldShowBark(1)) BarkAbout(bookId, context);

        Visitor.RaiseVisitorBought(context.Template.visitorArchetype, genre);
        context.Instance.RaiseBought();

        context.Vis.AddTakings(Inventory.Instance.money - moneyBefore);
        context.RetryOrAbort(retriesAfter);
    }

    static void BarkAbout(int bookId, SaleContext context)
    {
        if (!BookProfileMap.TryGetBook(context.Genre, bookId, out var book)) return;

        var barks = context.Template.barks;
        if (barks is null) Log.Error($"Bark of Template: {context.Template} is null.");

        string text = barks?.GetPurchaseBark(context.Genre) ?? "";
        BarkPool.ApplyPairs([.. book.GetReplacementPairs()], ref text);
        context.Vis.SetBark(text);
    }
}
