using Engine;
using Framework;

namespace Game;

/// <summary>A trigger that fires for the answers to requests for advice that pass a set of filters.</summary>
public sealed class OnRecommendation : TriggerCondition
{
    /// <summary>The outcome for which the trigger fires. With neither it fires for both.</summary>
    public bool mustBeSuccessful = true, mustBeFailed;

    /// <summary>Whether the player must have recommended the very book that the visitor said they own.</summary>
    public bool mustBeFailedSameBook;

    /// <summary>Whether the player must have declined to recommend a book.</summary>
    public bool mustBeAborted;

    public bool caresAboutGenre = true;

    /// <summary>The main genres of the recommended book. <c>All</c> matches every book.</summary>
    [SwitchedBy(nameof(caresAboutGenre))] public ComparableCollection<Genre> genres = new();

    public bool caresAboutArchetype;
    [SwitchedBy(nameof(caresAboutArchetype))] public ComparableCollection<BaseArchetype> archetypes = new();
    public bool caresAboutEmotion;
    [SwitchedBy(nameof(caresAboutEmotion))] public ComparableCollection<RecommendationResultEmotion> emotions = new();
    public bool caresAboutBookAttributes;
    [SwitchedBy(nameof(caresAboutBookAttributes))] public ComparableCollection<BookAttribute> attributes = new();
    public bool caresAboutBookProfile;
    [SwitchedBy(nameof(caresAboutBookProfile))] public ComparableCollection<BookProfile> bookProfiles = new();

    /// <summary>Whether the book's year of publication is compared with <see cref="date"/>.</summary>
    public bool caresAboutBookAge;

    public CompareType dateComparison = CompareType.SmallerEqual;
    [SwitchedBy(nameof(caresAboutBookAge))] public short date = 2000;
    public LocalizedString description = "Empty";

    public override string GetDescription() => description.GetProperty();

    protected override void InternalSetup() => RecommendationManager.OnRecommendStatic += Check;
    protected override void InternalDisposing() => RecommendationManager.OnRecommendStatic -= Check;

    void Check()
    {
        if (RecommendationManager.Instance?.testResult is not { } result) return;
        if (MatchesOutcome(result) && MatchesVisitor(result) && MatchesBook(result.bookProfile)) Invoke();
    }

    bool MatchesOutcome(RecommendationResult result)
    {
        if (mustBeSuccessful ? !result.sucess : mustBeFailed && result.sucess) return false;
        if (mustBeFailedSameBook && result is not FailedSameBook) return false;
        return !mustBeAborted || result is FailedAborted;
    }

    bool MatchesVisitor(RecommendationResult result) =>
        (!caresAboutArchetype || archetypes.Compare(result.IsArchetype))
        && (!caresAboutEmotion || emotions.Compare(result.emotion));

    /// <summary>
    /// Returns whether the recommended book passes the filters. No book passes only if there are none.
    /// </summary>
    bool MatchesBook(BookProfile? book)
    {
        if (book is null)
            return !caresAboutGenre && !caresAboutBookAttributes && !caresAboutBookProfile && !caresAboutBookAge;

        return (!caresAboutGenre || genres.Compare(genre => genre is Genre.All || book.mainGenres.Contains(genre)))
            && (!caresAboutBookAttributes || attributes.Compare(book.HasAttribute))
            && (!caresAboutBookProfile || bookProfiles.Compare(book))
            && (!caresAboutBookAge || Comparisons.Compare(book.published, date, dateComparison));
    }
}
