using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset for a catalogue of books, listed by genre. While its condition holds, the ids on the shelves can resolve to
/// its books.
/// </summary>
public sealed partial class BookProfileMap : Asset, IContentAtom, ISetupableAtom
{
    public Conditional condition = new();

    /// <summary>How often each of the catalogue's books turns up, compared with a book of an ordinary one.</summary>
    public float priorityMultiplier = 1;

    public IBookMapLoadingBehavior loadingBehavior = new LoadByLabel();

    readonly OrderedDictionary<Genre, BookProfileCollection> genreProfileListMap = [];

    public bool IsAvailable => condition.Evaluate();

    /// <summary>Fills every catalogue with its books. This is a start-up step that needs the language.</summary>
    public static void LoadBookProfileMaps()
    {
        LogProgress("Starting");
        foreach (var map in CMSManager.GetAtomsOfType<BookProfileMap>()) map.SetupBooks();
        LogProgress("Finished");

        static void LogProgress(string stage) => Log.Message(
            $"[LoadBookProfileMaps] {GameLoop.TimeSinceProcessStart.TotalSeconds:0.00}s {stage} to load bookmaps");
    }

    /// <summary>Returns the available books of all available catalogues, once for each genre that lists them.</summary>
    public static IEnumerable<BookProfile> GetAllAvailableBooks() => CMSManager.GetAtomsOfType<BookProfileMap>()
        .Where(static map => map.IsAvailable)
        .SelectMany(static map => map.GetAvailableBooks());

    public void Setup()
    {
        condition.Setup();
        condition.onValueChanged += AdjustAvailability;
        LocalizationManager.onLanguageChanged += () => AdjustAvailability(IsAvailable);
    }

    /// <summary>
    /// Finds the catalogue's books and files them by genre. They are sorted by name, so that a saved id keeps its book
    /// however the content files are arranged.
    /// </summary>
    public void SetupBooks()
    {
        List<BookProfile> books = [];
        loadingBehavior.LoadBooks(books);
        books.Sort(static (a, b) => string.CompareOrdinal(a.name, b.name));

        genreProfileListMap.Clear();
        foreach (var book in books)
        {
            book.Setup();
            foreach (var genre in book.mainGenres)
            {
                if (!genreProfileListMap.ContainsKey(genre)) genreProfileListMap.Add(genre, new());
                genreProfileListMap[genre].TryAddBook(book);
            }
        }
    }

    /// <summary>Returns the books that the current language has, genre after genre.</summary>
    public IEnumerable<BookProfile> GetAvailableBooks() =>
        genreProfileListMap.Values.SelectMany(static collection => collection.GetAvailableBooks());

    /// <summary>Returns the catalogue's weight when one is picked for a book id of a genre.</summary>
    public int GetPriorityGenre(Genre genre)
    {
        int count = genreProfileListMap.GetValueOrDefault(genre)?.GetAvailableCount() ?? 0;
        return (int)MathF.Round(count * priorityMultiplier);
    }

    BookProfile? GetBookInternal(Genre genre, int index) =>
        genreProfileListMap.GetValueOrDefault(genre)?.GetBookLooping(index);

    // A catalogue that is switched off supplies nothing, so its lists can wait until it is switched on.
    void AdjustAvailability(bool isAvailable)
    {
        if (!isAvailable) return;

        foreach (var collection in genreProfileListMap.Values) collection.RefreshAvailables();
    }
}
