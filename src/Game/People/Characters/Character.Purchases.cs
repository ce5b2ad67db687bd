using Framework;

namespace Game;

// The books that the player has recommended to a character, and sold. They are kept in the run's history.
public sealed partial class Character
{
    string PurchaseEvent => $"BoughtBy_{name}";

    public void AddPurchase(BookProfile book) => book.SetOccured(PurchaseEvent);

    /// <summary>Returns the books that the character has bought on the player's advice, the latest first.</summary>
    public BookProfile[] GetPurchases() =>
    [
        .. BookProfileMap.GetAllAvailableBooks()
            .Where(book => book.HasOccured(PurchaseEvent))
            .OrderByDescending(book => book.GetDateOfOccurence(PurchaseEvent).TotalDays),
    ];
}
