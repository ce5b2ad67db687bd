using Engine;
using Framework;
using static Game.ShelfData;

namespace Game;

/// <summary>
/// The shelves of a run and the live counters of the books on them. Which shelves stand in the shop (are equipped) is
/// not saved: after a load all books are in storage, and they return as gameplay effects equip their shelves again.
/// </summary>
public sealed class ShelfManager
{
    public const int MIN_HEIGHT = 0, MAX_HEIGHT = 4;

    const string BooksChangedEvent = "event_OnBooksInShopChanged";
    const string ShelvesFullEvent = "event_OnShelvesFull";

    /// <summary>The record of every shelf that has ever stood in the shop.</summary>
    public List<ShelfData> shelfParts = [];

    readonly OrderedDictionary<ShelfPartReference, ShelfData> equipped = [];
    readonly Dictionary<ShelfPartReference, ShelfData> nonEquipped = [];

    /// <summary>The shelves that stand in the shop, in the order in which they were equipped.</summary>
    public IReadOnlyDictionary<ShelfPartReference, ShelfData> equippedShelves => equipped;

    /// <summary>The number of books on the shelves, indexed by genre.</summary>
    public IReadOnlyList<aint> InShelves { get; } = Array.ConvertAll(GenreUtility.All, static _ => new aint());

    /// <summary>The number of book positions in the shop, empty or not.</summary>
    public aint totalCapacity { get; } = new();

    /// <summary>The number of books on the shelves.</summary>
    public aint totalBooksInShop { get; } = new();

    /// <summary>Returns the record of a shelf that stands in the shop, or null.</summary>
    public ShelfData? GetShelf(ShelfPartReference part) => equipped.GetValueOrDefault(part);

    /// <summary>Returns the record of a known shelf that does not stand in the shop, or null.</summary>
    public ShelfData? GetShelfCached(ShelfPartReference part) => nonEquipped.GetValueOrDefault(part);

    /// <summary>Puts a shelf into the shop with the books that it remembers, as far as storage has them.</summary>
    public ShelfData AddShelf(ShelfPartReference part)
    {
        if (equipped.TryGetValue(part, out var shelf)) return shelf;

        if (!nonEquipped.Remove(part, out shelf))
        {
            shelf = part.CreateData();
            shelfParts.Add(shelf);
        }

        equipped.Add(part, shelf);
        shelf.LoadCachedShelfValues();
        totalCapacity.Add(shelf.capacity);
        return shelf;
    }

    /// <summary>
    /// Takes a shelf out of the shop. Its books go to storage, from where other shelves take those they still wait for.
    /// </summary>
    public void RemoveShelf(ShelfPartReference part)
    {
        if (!equipped.TryGetValue(part, out var shelf)) return;

        shelf.UnEquip();
        equipped.Remove(part);
        nonEquipped.Add(part, shelf);
        totalCapacity.Add(-shelf.capacity);

        foreach (var other in equipped.Values.ToArray()) other.LoadCachedShelfValues();
    }

    /// <summary>Moves a book from storage to a shelf position. Fails if the shelf is not in the shop.</summary>
    public PlacementResult AddBookToShelf(ShelfPartReference part, int index, Genre genre) =>
        GetShelf(part)?.AddBookFromStorageToShelf(index, genre) ?? PlacementResult.Failed;

    /// <summary>Moves the book at a shelf position to storage. Fails if the shelf is not in the shop.</summary>
    public PlacementResult RemoveBookFromShelf(ShelfPartReference part, int index) =>
        GetShelf(part)?.RemoveBookFromShelfToStorage(index) ?? PlacementResult.Failed;

    /// <summary>Puts new books into the empty shelf positions, and those that do not fit into storage.</summary>
    public void AddGenreToShelves(Genre genre, int amount)
    {
        if (amount < 1 || !genre.IsRealOrWarn()) return;

        foreach (var shelf in equipped.Values.ToArray()) amount -= shelf.AddNewBooksToShelf(genre, amount);
        Inventory.Instance.AddGenreToStorage(genre, amount);
    }

    /// <summary>
    /// Removes a random book of a genre from a random shelf that has one, without returning it to storage. Returns
    /// false if the shelves hold none.
    /// </summary>
    /// <param name="bookID">The id of the removed book, or 0.</param>
    public bool TryRemoveGenreFromShelves(Genre genre, out int bookID)
    {
        foreach (var shelf in Cards.ShuffledDuplicate(equipped.Values))
        {
            if (shelf.TryRemoveRandomBookOfGenre(genre, out bookID)) return true;
        }

        bookID = 0;
        return false;
    }

    /// <summary>
    /// Removes up to a number of books of a genre, one random shelf after the other, without returning them to storage.
    /// Returns whether there were enough.
    /// </summary>
    public bool RemoveGenreFromShelves(Genre genre, int amount)
    {
        foreach (var shelf in Cards.ShuffledDuplicate(equipped.Values))
        {
            while (amount > 0 && shelf.TryRemoveRandomBookOfGenre(genre, out _)) amount--;
        }
        return amount <= 0;
    }

    /// <summary>
    /// Counts the shelved books of a genre. <c>All</c> counts every book, and <c>None</c> the empty positions.
    /// </summary>
    public int GetTotalGenreAmount(Genre genre) => GetReachableGenreAmount((int.MinValue, int.MaxValue), genre);

    /// <summary>Counts like <see cref="GetTotalGenreAmount"/> on the shelves in an inclusive height range.</summary>
    public int GetReachableGenreAmount((int Min, int Max) heights, Genre genre)
    {
        int amount = 0;
        foreach (var (_, shelf) in equipped)
        {
            if (shelf.height < heights.Min || shelf.height > heights.Max) continue;

            amount += genre switch
            {
                Genre.None => shelf.capacity - shelf.TotalBooks,
                Genre.All => shelf.TotalBooks,
                _ => shelf.Content[(int)genre],
            };
        }
        return amount;
    }

    /// <summary>
    /// Clears a list and fills it with the book at every occupied position of the shop's shelves, in shelf order.
    /// Positions whose id stands for no book are left out.
    /// </summary>
    public void GetBooks(List<BookProfile> books) =>
        BookProfileMap.GetBooks(equipped.Values.SelectMany(static shelf => shelf.GetBookIDs()), books);

    /// <summary>
    /// Prepares the shelves of a run that was just loaded: every book goes back to storage, and the records are matched
    /// with the shelves that content has now.
    /// </summary>
    internal void Init()
    {
        foreach (var shelf in shelfParts) shelf.ReturnLoadedBooks();
        shelfParts.RemoveAll(shelf => !TryRegister(shelf));

        foreach (var counter in InShelves) counter.OnValueChanged += AnnounceBooksChanged;
        totalBooksInShop.OnValueChanged += AnnounceIfFull;
        ScriptableEvent.TryInvoke(BooksChangedEvent);
    }

    /// <summary>Updates the counters after a shelf position has changed from one genre, or none, to another.</summary>
    internal void CountChange(Genre removed, Genre added)
    {
        if (removed != Genre.None) InShelves[(int)removed].Add(-1);
        if (added != Genre.None) InShelves[(int)added].Add(1);
        totalBooksInShop.Set(GetTotalGenreAmount(Genre.All));
    }

    static void AnnounceBooksChanged(int _) => ScriptableEvent.TryInvoke(BooksChangedEvent);

    void AnnounceIfFull(int books)
    {
        if (books == totalCapacity) ScriptableEvent.TryInvoke(ShelvesFullEvent);
    }

    /// <summary>Files a loaded record under its shelf. False if the shelf is gone or has a record already.</summary>
    bool TryRegister(ShelfData shelf)
    {
        if (CMSManager.TryGetFirstByPath<ShelfPartReference>(shelf.shelfID, out var part))
        {
            shelf.Validate(part);
            return nonEquipped.TryAdd(part, shelf);
        }

        Log.Warning(
            $"Did not find ShelfPartReference with name {shelf.shelfID} in CMS make sure it is addressable and has an "
            + "enforced path. If this is an old shelf that is not used anymore we will clean the shelfData from the "
            + "save.");
        return false;
    }
}
