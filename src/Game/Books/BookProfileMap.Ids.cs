using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using Engine;
using Framework;

namespace Game;

// A shelf position stores a genre and a book id, never a book. The id's upper 16 bits pick a catalogue by weight, and
// its lower 16 bits pick among that catalogue's available books of the genre.
public sealed partial class BookProfileMap
{
    const int DrawsToAvoidDuplicates = 5;

    static readonly GetBookContext[] GetBookContexts = [.. GenreUtility.All.Select(static _ => new GetBookContext())];

    /// <summary>Returns the book that an id stands for now, or null if no catalogue has a book of the genre.</summary>
    public static BookProfile? GetBook(Genre genre, int bookID)
    {
        bool isPicked = CMSManager.TryGetWeightedAtomBySeed<BookProfileMap>(
            static map => map.IsAvailable, map => map.GetPriorityGenre(genre), GetMapSeed(bookID), out var picked);
        return isPicked ? picked!.GetBookInternal(genre, GetBookIndex(bookID)) : null;
    }

    /// <summary>Looks up the book that an id stands for now.</summary>
    public static bool TryGetBook(Genre genre, int bookID, [NotNullWhen(true)] out BookProfile? book)
    {
        book = GetBook(genre, bookID);
        return book is not null;
    }

    /// <summary>
    /// Clears a list and fills it with the books that some ids stand for now, in their order. Ids that stand for no book
    /// are left out.
    /// </summary>
    public static void GetBooks(IEnumerable<(Genre Genre, int BookID)> ids, List<BookProfile> books)
    {
        books.Clear();
        foreach (var genre in GenreUtility.All) WeighCatalogues(genre);
        foreach (var (genre, bookID) in ids)
        {
            if (GetBook(genre, bookID, GetBookContexts[(int)genre]) is { } book) books.Add(book);
        }
    }

    /// <summary>
    /// Draws the id for a book that is being shelved. It tries a few times to find a title that is not there yet.
    /// </summary>
    /// <param name="genre">One of the seven real genres.</param>
    /// <param name="shelved">The books that are on the shelves already.</param>
    public static int GetRandomBookID(Genre genre, IReadOnlyCollection<BookProfile> shelved)
    {
        var context = WeighCatalogues(genre);
        for (int draw = 0; draw < DrawsToAvoidDuplicates; draw++)
        {
            int bookID = DrawID();
            var book = GetBook(genre, bookID, context);
            if (book is null || !shelved.Contains(book)) return bookID;
        }

        return DrawID();
    }

    /// <summary>Weighs the catalogues for a genre once, so that many ids can be resolved without a query.</summary>
    static GetBookContext WeighCatalogues(Genre genre)
    {
        var context = GetBookContexts[(int)genre];
        CMSManager.AppendWeightedAtomsWhere(
            static map => map.IsAvailable,
            map => map.GetPriorityGenre(genre),
            context.Weights,
            context.AvailableMaps);
        return context;
    }

    static BookProfile? GetBook(Genre genre, int bookID, GetBookContext context)
    {
        int index = CMSManager.GetIndexWeighted(CollectionsMarshal.AsSpan(context.Weights), GetMapSeed(bookID));
        if (index >= 0) return context.AvailableMaps[index].GetBookInternal(genre, GetBookIndex(bookID));

        Log.Warning($"[BookProfileMap] Calculated index out of bounds: {index}, AvailableMaps Count: "
            + $"{context.AvailableMaps.Count}, Available Weights: {context.Weights.Count}, "
            + $"Total Weight: {context.Weights.Sum()}. There is no book of the genre {genre}.");
        return null;
    }

    static int DrawID() => Rng.Int(int.MinValue, int.MaxValue);
    static int GetMapSeed(int bookID) => bookID >>> 16;
    static int GetBookIndex(int bookID) => bookID & 0xFFFF;

    /// <summary>The available catalogues, and their weights for one genre.</summary>
    sealed class GetBookContext
    {
        public readonly List<int> Weights = [];
        public readonly List<BookProfileMap> AvailableMaps = [];
    }
}
