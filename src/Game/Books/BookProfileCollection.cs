namespace Game;

/// <summary>The books of one genre in one catalogue, and which of them the current language has.</summary>
public sealed class BookProfileCollection
{
    readonly List<BookProfile> profiles = [];
    readonly List<BookProfile> available = [];

    public int GetAvailableCount() => available.Count;

    /// <summary>Returns the books that the current language has, in catalogue order.</summary>
    public IReadOnlyList<BookProfile> GetAvailableBooks() => available;

    /// <summary>Returns the available book at an index that wraps around, or null if none is available.</summary>
    public BookProfile? GetBookLooping(int index) =>
        available.Count == 0 ? null : available[Math.Abs(index % available.Count)];

    /// <summary>Appends a book, unless the collection has it already.</summary>
    public void TryAddBook(BookProfile book)
    {
        if (profiles.Contains(book)) return;

        profiles.Add(book);
        if (book.IsAvailableInLanguage()) available.Add(book);
    }

    /// <summary>Checks again which of the books the current language has.</summary>
    public void RefreshAvailables()
    {
        available.Clear();
        available.AddRange(profiles.Where(static book => book.IsAvailableInLanguage()));
    }
}
