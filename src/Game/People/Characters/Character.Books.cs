using Framework;

namespace Game;

// The books that a character has bought on the player's advice, or has said to own. The run's history keeps them.
public sealed partial class Character
{
    string OwnedEvent => $"BoughtBy_{name}";

    public void AddOwnedBook(BookProfile book) => book.SetOccured(OwnedEvent);

    /// <summary>Returns the books that the player knows the character to own, the latest first.</summary>
    public BookProfile[] GetOwnedBooks() =>
    [
        .. BookProfileMap.GetAllAvailableBooks()
            .Where(book => book.HasOccured(OwnedEvent))
            .OrderByDescending(book => book.GetDateOfOccurence(OwnedEvent).TotalDays),
    ];
}
