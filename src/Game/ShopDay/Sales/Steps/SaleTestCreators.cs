using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>Base class of the rules that prepare a sale sequence for its next step and return that step.</summary>
public abstract class SaleTestCreator
{
    /// <summary>Prepares a sale sequence, by choosing its genre and roll for example, and returns its step.</summary>
    public abstract SaleTest? GetSaleTest(SaleContext context);
}

/// <summary>
/// The rule for ordinary book searches, with a random roll. A visitor begins with the preferred genre that sells
/// better, and after each purchase turns to the other one.
/// </summary>
public sealed class DefaultBookSaleTestCreator : SaleTestCreator
{
    public BookSaleTestBase bookSaleTest = new();

    public override SaleTest GetSaleTest(SaleContext context)
    {
        context.Genre = ChooseGenre(context);
        context.currentRoll = Rng.Float();
        return bookSaleTest;
    }

    static Genre ChooseGenre(SaleContext context)
    {
        var (first, second) = (context.Template.preference01, context.Template.preference02);
        if (context.Count == 0) return first.ToSaleChance() > second.ToSaleChance() ? first : second;

        return context.Genre == first ? second : first;
    }
}

/// <summary>The rule for sale steps that need no preparation, such as special steps.</summary>
public sealed class GenericSaleTestCreator : SaleTestCreator
{
    public SaleTest? saleTest = new SpecialSaleStep();

    public override SaleTest? GetSaleTest(SaleContext context) => saleTest;
}

/// <summary>
/// The rule for scripted book searches, with a fixed roll, for the first of some genres that can sell. If none can, the
/// search fails.
/// </summary>
public sealed class FixedRollBookSaleTestCreator : SaleTestCreator
{
    const float FailingRoll = 1;

    /// <summary>The number that the sale chance must exceed: 0 always sells and 1 never does.</summary>
    public float roll;

    [DeniedValues(Genre.None, Genre.All)] public Genre[] genresToBuyInOrder = [];
    public BookSaleTestBase _bookSaleTestBase = new();

    public override SaleTest GetSaleTest(SaleContext context)
    {
        if (genresToBuyInOrder.Length == 0 && !roll.IsNearly(FailingRoll))
            Log.Warning($"No genres to buy in order for {context.Instance}");

        int index = Array.FindIndex(genresToBuyInOrder, CanSell);
        context.Genre = index >= 0 ? genresToBuyInOrder[index] : genresToBuyInOrder.FirstOrDefault(Genre.Classic);
        context.currentRoll = index >= 0 ? roll : FailingRoll;
        return _bookSaleTestBase;
    }

    static bool CanSell(Genre genre) =>
        SalesCurve.instance.Evaluate(Inventory.Instance.shelfManager.GetTotalGenreAmount(genre), genre) > 0;
}
