using Framework;

namespace Game;

/// <summary>The player's answer to a request: who asked for what, and the book that was chosen, if any.</summary>
/// <param name="requester">The visitor who asked, or null if a dialogue did.</param>
public sealed class RequestContext(RecommendationRequest request, Visitor? requester)
{
    public RecommendationRequest request { get; } = request;
    public Visitor? requester { get; } = requester;

    /// <summary>The chosen book, or null if the player declined.</summary>
    public BookProfile? BookProfile { get; private set; }

    /// <summary>The genre of the chosen shelf position, or <c>None</c> if the player declined.</summary>
    public Genre Genre { get; private set; } = Genre.None;

    /// <summary>The book id of the chosen shelf position.</summary>
    public int BookHash { get; private set; }

    public BookTasteProfileInstance bookTasteProfile => request.source;
    public BaseArchetype? archetype => bookTasteProfile.archetype;

    /// <summary>Chooses the book that a shelf position holds. The genre <c>None</c> chooses no book.</summary>
    public void SetBookProfile(int bookId, Genre genre)
    {
        BookHash = bookId;
        Genre = genre;
        BookProfile = genre == Genre.None ? null : BookProfileMap.GetBook(genre, bookId);
    }

    /// <summary>Chooses a book that need not be on the shelves, for tools and tests.</summary>
    public void SetBookProfileDebugOnly(BookProfile book)
    {
        BookProfile = book;
        Genre = book.mainGenres.FirstOrDefault(Genre.None);
    }

    /// <summary>Returns the chosen book or, if the current language lacks it, the one its id stands for now.</summary>
    public BookProfile? GetProfileLocaSafe()
    {
        if (Genre == Genre.None || BookProfile is null) return null;

        return BookProfile.IsAvailableInLanguage() ? BookProfile : BookProfileMap.GetBook(Genre, BookHash);
    }

    /// <summary>
    /// Returns the substitutions with which a reply names the chosen book. There are none without one.
    /// </summary>
    public List<BaseReplacementPair> GeneratePairs() => GetProfileLocaSafe() is not { } book ? [] :
    [
        new StaticReplacementPair(BaseReplacementPair.AUTHOR, book.GetAuthorLocalized()),
        new StaticReplacementPair(BaseReplacementPair.TITLE, book.GetTitleLocalized()),
        new StaticReplacementPair("$PageCount", book.pages.ToIntString()),
        new StaticReplacementPair("$Year", book.GetPublishedLocalized()),
    ];

    /// <summary>Judges the answer. Nothing happens until the result is invoked.</summary>
    public RecommendationResult GetResult() => RecommendationResult.GetResult(this);
}
