using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that offers the next step of a visitor's sale sequence. Of all providers that are available for the
/// sequence, the one with the highest priority is used.
/// </summary>
public sealed class SaleTestProvider : Asset, IContentAtom, IPriorityAtom
{
    public const string OC_OCCURED = "Occured";

    public Conditional conditional = new();
    public ContentPriority priority = 1;
    public SaleTestCreator? saleTest = new DefaultBookSaleTestCreator();
    public SaleTestAvailabilityBase saleTestAvailability = new SaleTestAvailabilityTrue();

    public bool IsAvailable => conditional.Evaluate();

    public int GetPriority() => priority;

    /// <summary>Returns whether the provider's condition holds and its rule accepts a sale sequence.</summary>
    public bool IsAvailableFor(SaleContext context) => IsAvailable && saleTestAvailability.IsAvailable(context);

    /// <summary>Records that the provider was used and returns its step, prepared for a sale sequence.</summary>
    public SaleTest? GetSaleTest(SaleContext context)
    {
        this.SetOccured(OC_OCCURED);
        var test = saleTest?.GetSaleTest(context);
        context.Provider = this;
        context.StockAtStart = context.Stock;
        return test;
    }
}
