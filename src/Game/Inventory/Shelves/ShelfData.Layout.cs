using Engine;

namespace Game;

// The layout that a shelf remembers while it is out of the shop, and the check of a loaded record.
public sealed partial class ShelfData : IRangeChecked
{
    /// <summary>The genre that is to return to each position, or <c>None</c> where nothing is waiting.</summary>
    public Genre[] _cachedGenres = [];

    /// <summary>The id of the book that is to return to each position. Ids beyond its end are drawn anew.</summary>
    public int[] _cachedIDs = [];

    /// <summary>Raised when the shelf leaves the shop, before its books go back to storage.</summary>
    public event Action? onUnequiped;

    bool IRangeChecked.IsInRange => !distribution.Contains(Genre.All) && !_cachedGenres.Contains(Genre.All);

    /// <summary>Remembers the shelf's layout and returns all its books to storage.</summary>
    internal void UnEquip()
    {
        onUnequiped.InvokeSafely(shelfID);
        CacheContent();
        for (int index = 0; index < capacity; index++) RemoveBookFromShelfToStorage(index);
    }

    /// <summary>
    /// Puts the remembered books back from storage. A position whose genre is out of stock stays remembered for a later
    /// attempt, unless another book has been placed there by then.
    /// </summary>
    internal void LoadCachedShelfValues()
    {
        var genres = _cachedGenres;         // a listener may replace the field
        for (int index = 0; index < genres.Length; index++)
        {
            if (genres[index] == Genre.None) continue;

            int? bookID = index < _cachedIDs.Length ? _cachedIDs[index] : null;
            bool isTaken = distribution[index] != Genre.None;
            if (isTaken || Stock(index, genres[index], bookID) != PlacementResult.Failed) genres[index] = Genre.None;
        }
        if (Array.Exists(_cachedGenres, GenreUtility.IsReal)) return;

        _cachedGenres = [];
        _cachedIDs = [];
    }

    /// <summary>
    /// Remembers the layout of a record that was just loaded and returns its books to storage. The shelf counters are
    /// not touched, because they never counted these books.
    /// </summary>
    internal void ReturnLoadedBooks()
    {
        if (!Array.Exists(distribution, GenreUtility.IsReal)) return;

        CacheContent();
        foreach (var genre in distribution)
        {
            if (genre != Genre.None) Inventory.Instance.storage[(int)genre].Add(1);
        }
        Array.Fill(distribution, Genre.None);
    }

    /// <summary>Fits a loaded record, whose books are back in storage, to the shelf as content has it now.</summary>
    internal void Validate(ShelfPartReference part)
    {
        if (capacity != part.capacity)
        {
            Log.Warning(
                $"[ShelfData] The capacity of {part.name} did not equal the saved capacity. "
                + $"Had to resize from {capacity} to {part.capacity}");
        }

        capacity = part.capacity;
        height = part.height;
        distribution = GenreUtility.GetEmptyArrayOfSize(capacity);
        Array.Resize(ref bookIDs, capacity);
        _cachedGenres = [.. _cachedGenres.Take(capacity)];
    }

    void CacheContent()
    {
        _cachedGenres = [.. distribution];
        _cachedIDs = [.. bookIDs];
    }
}
