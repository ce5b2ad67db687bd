using System.Globalization;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The sale step in which a visitor searches the shelves for a genre. After a few pings it compares the sale chance
/// with the visitor's roll, hands over to its success or failure step, and logs why a visitor did not buy.
/// </summary>
public sealed class BookSaleTestBase : SaleTest
{
    public ISaleState successState = new BookResultSuccess();
    public ISaleState failureState = new BookResultFailed();

    /// <summary>The number of pings that the search takes, including the one that decides it.</summary>
    public int MaxPingItterations = 3;

    /// <summary>What is added to the sale chance (from 0 to 1), over the books that the visitor has bought.</summary>
    public ScriptableCurve? saleChanceDeclineOverPurchaseCount;

    /// <summary>Returns the chance from 0 to 1 that the visitor finds a book, as the shelves are stocked now.</summary>
    public float GetCurrentChance(SaleContext context)
    {
        int stock = context.Stock;
        if (stock <= 0) return 0;

        float chance = SalesCurve.instance.EvaluateNormalized(stock, context.Genre);
        if (chance > 0) chance += saleChanceDeclineOverPurchaseCount?.Evaluate(context.Count) ?? 0;
        return Math.Clamp(chance, 0, 1);
    }

    /// <summary>Returns whether the search ends at this ping: it is the last one, or there is no chance.</summary>
    public bool ShouldEvaluateNow(float chance, SaleContext context) =>
        chance <= 0 || context.evaluationPing >= MaxPingItterations;

    public override void StartState(SaleContext context) => context.evaluationPing = 0;

    public override void UpdateState(SaleContext context)
    {
        context.evaluationPing++;
        float chance = GetCurrentChance(context);
        if (!ShouldEvaluateNow(chance, context))
        {
            context.Vis.Searching();
            return;
        }

        context.LastTest = this;
        context.Vis.SetTested(context.Genre);

        bool isSale = chance > context.currentRoll;
        if (!isSale) LogFailedSale(context, chance);
        context.Enter(isSale ? successState : failureState);
    }

    /// <summary>Writes the reason of a failed sale to the game's log: why the visitor did not buy a book.</summary>
    static void LogFailedSale(SaleContext context, float chance)
    {
        string reason =
            context.Stock > 0 ? "the chance does not exceed the roll"
            : context.StockAtStart > 0 ? "others took the last book meanwhile"
            : "the shelves have none";
        Log.Message(string.Create(
            CultureInfo.InvariantCulture,
            $"[Sale] {context.Instance.Object.Name} did not buy: {reason} ({context.Provider?.name}, {context.Genre}, "
            + $"stock {context.Stock}, chance {chance:0.###}, roll {context.currentRoll:0.###}, "
            + $"bought before {context.Count})"));
    }
}
