namespace Game;

/// <summary>
/// What the player has paid for or been given, in parts that each arrive exactly once. Whoever shows the delivery hands
/// the parts over; <see cref="ShopSystemData"/> hands over the rest before the run is saved.
/// </summary>
public class Delivery(params Action[] parts)
{
    readonly Action?[] outstanding = [.. parts];

    /// <summary>Gives one part to the player, unless they have it.</summary>
    public void HandOver(int part)
    {
        var give = outstanding[part];
        outstanding[part] = null;       // first, because giving may save the run
        give?.Invoke();
    }

    /// <summary>Gives the player all that they do not have yet.</summary>
    public void HandOverRest()
    {
        for (int part = 0; part < outstanding.Length; part++) HandOver(part);
    }

    /// <summary>Drops the rest of the delivery, because its run has been unloaded.</summary>
    public void Cancel() => Array.Clear(outstanding);
}

/// <summary>A delivery of books to the storage, with one part for each genre.</summary>
/// <param name="books">The number of books of each genre.</param>
public sealed class BookDelivery(int[] books)
    : Delivery([.. GenreUtility.All.Select(genre => CreatePart(genre, books))])
{
    public IReadOnlyList<int> Books => books;

    public void HandOver(Genre genre) => HandOver((int)genre);

    static Action CreatePart(Genre genre, int[] books) =>
        () => Inventory.Instance.AddGenreToStorage(genre, books[(int)genre]);
}
