using Engine;

namespace Game;

/// <summary>A place in the shop at which browsing visitors are served, each in one of its sale bubbles.</summary>
public sealed class SaleManager : Component
{
    /// <summary>Raised for each successful sale test or recommendation, before the sequence counts the sale.</summary>
    public static event Action<SaleContext>? onSaleSuccess;

    /// <summary>Raised for each failed sale test.</summary>
    public static event Action<SaleContext>? onSaleFailed;

    /// <summary>
    /// Asks the nearest sale point to serve a visitor. The callback runs when the visitor's bubble has closed, also if
    /// the visitor was destroyed meanwhile.
    /// </summary>
    public static void RequestSalesTestForVisitor(Visitor visitor, Action? callback) =>
        throw new NotImplementedException();

    internal static void RaiseSaleSuccess(SaleContext context) => onSaleSuccess?.Invoke(context);
    internal static void RaiseSaleFailed(SaleContext context) => onSaleFailed?.Invoke(context);
}
