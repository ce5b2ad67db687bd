using Engine;

namespace Game;

/// <summary>
/// The saved state of one shelf: the genre and the book at each position. Its operations keep the inventory's storage
/// and counters in step, so they are the only way to change a position.
/// </summary>
public sealed partial class ShelfData
{
    /// <summary>The asset name of the shelf's <see cref="ShelfPartReference"/>.</summary>
    public string shelfID = "";

    public int height;
    public int capacity;

    /// <summary>The genre at each position, or <c>None</c> where the position is empty.</summary>
    public Genre[] distribution = [];

    /// <summary>The book id at each position. It has no meaning where the position is empty.</summary>
    public int[] bookIDs = [];

    static readonly List<BookProfile> shelvedBooks = [];

    readonly int[] content = new int[GenreUtility.GENRE_COUNT];

    /// <summary>Raised with a position's index after the book at that position has changed.</summary>
    public event Action<int>? OnBookModified;

    /// <summary>The number of books on the shelf, indexed by genre.</summary>
    public IReadOnlyList<int> Content => content;

    public int TotalBooks => content.Sum();

    /// <summary>Returns the genre at a position, or <c>None</c> if it is empty or there is no such position.</summary>
    public Genre GetGenre(int index) => HasPosition(index) ? distribution[index] : Genre.None;

    /// <summary>Returns the genre and the id of every book on the shelf, in order.</summary>
    public IEnumerable<(Genre Genre, int BookID)> GetBookIDs() =>
        distribution.Zip(bookIDs).Take(capacity).Where(static book => book.First != Genre.None);

    /// <summary>Returns the index of the first empty position, or -1 if the shelf is full.</summary>
    public int GetFreeIndex() => Array.IndexOf(distribution, Genre.None);

    public bool HasSpace() => GetFreeIndex() >= 0;

    /// <summary>
    /// Puts a new random book of a genre at a position, or empties the position for <c>None</c>. Storage is not
    /// touched: a replaced book is gone.
    /// </summary>
    public void ChangeBook(int index, Genre genre)
    {
        if (IsValidChange(index, genre)) SetPosition(index, genre, bookID: null);
    }

    /// <summary>Empties a position without returning its book to storage, as for a sale.</summary>
    public void RemoveBook(int index) => ChangeBook(index, Genre.None);

    /// <summary>
    /// Moves a book of a genre from storage to a position, and the book that stood there to storage. <c>None</c> only
    /// empties the position.
    /// </summary>
    public PlacementResult AddBookFromStorageToShelf(int index, Genre genre) => Stock(index, genre, bookID: null);

    /// <summary>Moves the book at a position to storage.</summary>
    public PlacementResult RemoveBookFromShelfToStorage(int index) => Stock(index, Genre.None, bookID: null);

    /// <summary>
    /// Fills up to a number of empty positions with new books that do not come from storage. Returns how many it
    /// placed.
    /// </summary>
    public int AddNewBooksToShelf(Genre genre, int amount)
    {
        if (!genre.IsRealOrWarn()) return 0;

        int placed = 0;
        for (int index = 0; index < capacity && placed < amount; index++)
        {
            if (distribution[index] != Genre.None) continue;

            ChangeBook(index, genre);
            placed++;
        }
        return placed;
    }

    /// <summary>Removes a random book of a genre without returning it to storage. False if there is none.</summary>
    /// <param name="bookID">The id of the removed book, or 0.</param>
    public bool TryRemoveRandomBookOfGenre(Genre genre, out int bookID)
    {
        bookID = 0;
        if (!genre.IsReal() || content[(int)genre] == 0) return false;

        int index = Array.IndexOf(distribution, genre);
        for (int skipped = Rng.Int(0, content[(int)genre]); skipped > 0; skipped--)
            index = Array.IndexOf(distribution, genre, index + 1);

        bookID = bookIDs[index];
        RemoveBook(index);
        return true;
    }

    bool HasPosition(int index) => index >= 0 && index < capacity;

    bool IsValidChange(int index, Genre genre)
    {
        if (HasPosition(index)) return genre == Genre.None || genre.IsRealOrWarn();

        Log.Warning($"[ShelfData] {shelfID} has no position {index}.");
        return false;
    }

    /// <summary>Exchanges the book at a position for one from storage, or for none.</summary>
    PlacementResult Stock(int index, Genre genre, int? bookID)
    {
        if (!IsValidChange(index, genre)) return PlacementResult.Failed;

        var replaced = distribution[index];
        if (replaced == genre) return PlacementResult.Equal;

        var storage = Inventory.Instance.storage;
        bool takesBook = genre != Genre.None;
        if (takesBook && storage[(int)genre] < 1)
        {
            Inventory.RaiseGenreEmpty(genre);
            return PlacementResult.Failed;
        }

        if (takesBook) storage[(int)genre].Add(-1);
        if (replaced != Genre.None) storage[(int)replaced].Add(1);

        // The event comes last, because a listener may put new books on this very shelf.
        bool isSoldOut = takesBook && storage[(int)genre] < 1;
        SetPosition(index, genre, bookID);
        if (isSoldOut) Inventory.RaiseGenreEmpty(genre);
        return PlacementResult.Successful;
    }

    /// <summary>Draws the id for a new book, which is one that the shop does not have yet if possible.</summary>
    static int DrawBookID(Genre genre)
    {
        Inventory.Instance.shelfManager.GetBooks(shelvedBooks);
        return BookProfileMap.GetRandomBookID(genre, shelvedBooks);
    }

    /// <summary>Changes one position and only then notifies, so that listeners see a consistent shelf.</summary>
    /// <param name="bookID">The id of the book to place, or null to draw one.</param>
    void SetPosition(int index, Genre genre, int? bookID)
    {
        var replaced = distribution[index];
        if (replaced != Genre.None) content[(int)replaced]--;
        if (genre != Genre.None)
        {
            bookIDs[index] = bookID ?? DrawBookID(genre);
            content[(int)genre]++;
        }
        distribution[index] = genre;

        Inventory.Instance.shelfManager.CountChange(replaced, genre);
        OnBookModified.InvokeSafely(index, shelfID);
    }

    /// <summary>The outcome of putting a book at a shelf position, or of emptying the position.</summary>
    public enum PlacementResult
    {
        Successful,

        /// <summary>Storage holds no book of the genre, or the shelf does not stand in the shop.</summary>
        Failed,

        /// <summary>The position was as asked already.</summary>
        Equal,
    }
}
