using System.Diagnostics.CodeAnalysis;
using Engine;
using static Game.RecommendationRequestUtility;

namespace Game;

/// <summary>One visitor's taste in books: a top profile, laid over a base profile if there is one.</summary>
public sealed class BookTasteProfileInstance
{
    /// <summary>The archetype of the visitor who has this taste, or null.</summary>
    public BaseArchetype? archetype;

    readonly BookTasteProfile _top;
    readonly BookTasteProfile? _base;
    readonly BookTasteEntry[] entries;
    readonly TasteWeights weights;

    public BookTasteProfileInstance(BookTasteProfile top, BookTasteProfile? baseProfile)
    {
        _top = top;
        _base = baseProfile;
        entries = top.GetTasteEntries(baseProfile);
        weights = new(entries);
    }

    /// <summary>Returns the entries of the top profile, and those of the base that it does not override.</summary>
    public IReadOnlyList<BookTasteEntry> GetTasteEntries() => entries;

    /// <summary>
    /// Returns how well a book fits this taste, from -1 to 1. It sells from 0, and delights from 0.5.
    /// </summary>
    public float GetResultNormalized(BookProfile book) => weights.GetSuccessFactor(book);

    /// <summary>
    /// Finds the book of all catalogues that scores highest for this taste. The first of equals wins.
    /// </summary>
    /// <param name="randomness">The most that chance adds to, or takes from, the score of each entry.</param>
    public bool TryGetFavoriteBook([NotNullWhen(true)] out BookProfile? book, float randomness)
    {
        book = BookProfileMap.GetAllAvailableBooks().MaxBy(Score);
        return book is not null;

        float Score(BookProfile candidate)
        {
            float score = 0;
            foreach (var entry in entries) score += entry.GetWeight(candidate) + Rng.Float(-randomness, randomness);
            return score;
        }
    }

    /// <summary>Returns the entry for which a book scores most, or null if it scores for none.</summary>
    public BookTasteEntry? GetStrongestPositiveContributor(BookProfile book) =>
        entries.Where(entry => entry.GetWeight(book) > 0).MaxBy(entry => entry.GetWeight(book));

    /// <summary>Returns the entry that costs a book most, or null if the taste has no entries.</summary>
    public BookTasteEntry? GetStrongestFailureContributor(BookProfile book) => entries.MaxBy(entry =>
    {
        float score = entry.GetWeight(book);
        if (score < entry.weight) return entry.weight - score;

        return score < 0 ? -score : -1;
    });

    /// <summary>Returns the shelved books whose fit to this taste is at least a threshold.</summary>
    public List<BookProfile> GetGreatBooksInShop(float threshold)
    {
        List<BookProfile> books = [];
        Inventory.Instance.shelfManager.GetBooks(books);
        return books.FindAll(book => GetResultNormalized(book) >= threshold);
    }

    public int CountGreatBooksInShop(float threshold) => GetGreatBooksInShop(threshold).Count;
    public int CountSuccessfulBooksInShop() => CountGreatBooksInShop(RECOMMENDATION_SUCCESS_THRESHOLD);
    public int CountExcitedBooksInShop() => CountGreatBooksInShop(RECOMMENDATION_EXCITED_THRESHOLD);

    public void SetOccuredRequest() => SetOccured(BookTasteProfile.OC_REQUEST_REQUESTED);
    public void SetOccuredSuccess() => SetOccured(BookTasteProfile.OC_REQUEST_SUCCEEDED);
    public void SetOccuredFailed() => SetOccured(BookTasteProfile.OC_REQUEST_FAILED);

    /// <summary>Describes the taste, and how many shelved books fit it, for designers.</summary>
    public string ToLogString() => string.Concat(
    [
        $"Top: {_top.name} \r",
        _base is null ? "" : $"Base: {_base.name} \r",
        .. entries.Select(static entry => $"Entry: {entry.attribute.name} with {entry.weight} \r"),
        $"Successes in Shelf: {CountSuccessfulBooksInShop()} \r",
        $"Excited Successes in Shelf: {CountExcitedBooksInShop()} ",
    ]);

    void SetOccured(string action)
    {
        _top.TrySetOccured(action);
        _base?.TrySetOccured(action);
    }
}
