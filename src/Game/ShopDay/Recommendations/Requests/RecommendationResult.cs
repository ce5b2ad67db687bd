using Engine;
using Framework;
using static Framework.LocaLutTags;

namespace Game;

/// <summary>Base class of the judgements of a recommended book: the visitor's emotion, and their reply.</summary>
public abstract class RecommendationResult(
    RequestContext context, RecommendationResultEmotion emotion, float normalizedSucess)
{
    public RequestContext context { get; } = context;
    public RecommendationResultEmotion emotion { get; } = emotion;

    /// <summary>How well the advice went, from -1 to 1.</summary>
    public float normalizedSucess { get; } = normalizedSucess;

    /// <summary>What the visitor says, as rich text in the language in which the answer was judged.</summary>
    public string reply { get; private set; } = "";

    /// <summary>Whether the visitor buys the book.</summary>
    public bool sucess => normalizedSucess >= RecommendationRequestUtility.RECOMMENDATION_SUCCESS_THRESHOLD;

    /// <summary>How clear the success or the failure is, from 0 to 1.</summary>
    public float sucessMeterLength => MathF.Abs(normalizedSucess);

    /// <summary>What a book that sold lacks most to delight the visitor, or null.</summary>
    public BookAttribute? MissedWish =>
        bookProfile is { } book
        && emotion is RecommendationResultEmotion.Surprised
        && tasteProfile.GetStrongestFailureContributor(book) is { IsNegative: false } wish
            ? wish.attribute
            : null;

    /// <summary>The recommended book, or null if the player declined.</summary>
    public BookProfile? bookProfile => context.BookProfile;

    public BookTasteProfileInstance tasteProfile => context.bookTasteProfile;
    public RecommendationRequest request => context.request;

    /// <summary>Judges an answer against the visitor's taste and words the reply.</summary>
    public static RecommendationResult GetResult(RequestContext context)
    {
        var result = Judge(context);
        result.reply = result.FormulateReply();
        return result;
    }

    /// <summary>Returns the recommended book or, if the current language lacks it, the one its id stands for.</summary>
    public BookProfile? GetBookProfileLocaSafe() => context.GetProfileLocaSafe();

    /// <summary>Judges the same answer again with a fresh reply, as after a change of language.</summary>
    public RecommendationResult Regenerate() => GetResult(context);

    /// <summary>Returns whether the visitor who asked is of an archetype, or of one that descends from it.</summary>
    public bool IsArchetype(BaseArchetype archetype) => context.archetype?.Contains(archetype) ?? false;

    /// <summary>
    /// Applies the result: a success sells the book that is selected on the advice screen, and either outcome
    /// is recorded, announced and shown by the visitor.
    /// </summary>
    public void Invoke(RecommendationManager manager)
    {
        var requester = context.requester.Alive;
        requester?.recommended = true;

        if (sucess) Succeed(manager);
        else tasteProfile.SetOccuredFailed();

        manager.RaiseRecommend();
        requester?.SetRecommendationOutcome(this);
        manager.InvokeEmotion(emotion);
        manager.SelectedBook = null;
    }

    static RecommendationResult Judge(RequestContext context)
    {
        if (context.BookProfile is not { } book) return new FailedAborted(context);
        if (context.request.mentionedBooks.Contains(book)) return new FailedSameBook(context);

        var taste = context.bookTasteProfile;
        float outcome = taste.GetResultNormalized(book);
        if (outcome >= RecommendationRequestUtility.RECOMMENDATION_SUCCESS_THRESHOLD)
        {
            return taste.GetStrongestPositiveContributor(book) is { } reason
                ? new SuccessAttribute(context, outcome, reason)
                : new NothingGoodButSuccess(context);
        }

        return taste.GetStrongestFailureContributor(book) switch
        {
            { IsNegative: true } refusal when refusal.GetWeight(book) < 0 =>
                new FailedUnwantedAttribute(context, outcome, refusal),
            { weight: > 0 } wish => new FailedWantedAttribute(context, outcome, wish),
            _ => new NothingGoodButSuccess(context),
        };
    }

    void Succeed(RecommendationManager manager)
    {
        DayData.Today.SuccessfullRecommendations++;
        manager.RaiseRecommendSuccess();
        tasteProfile.SetOccuredSuccess();

        // Selling empties the position, so the genre is the one that was noted when it was selected.
        Location.CountSale(manager.genre);
        manager.SelectedBook?.Sell();
        if (context is { archetype: Character reader, BookProfile: { } book }) reader.AddOwnedBook(book);
        if (context.archetype is { } archetype) Visitor.RaiseVisitorBought(archetype, manager.genre);
    }

    string FormulateReply()
    {
        var pairs = context.GeneratePairs();
        if (!GetBaseRequest().Add(Recomm_Response).TryGetMatch(out var response)) return "Response Error";
        if (!GetBaseRequest().Add(Recomm_Grammar).TryGetMatch(out var grammar)) return "Grammar Error";

        pairs.Add(new StaticReplacementPair("$Response", response.myKey.GetModifiedProperty([.. pairs])));
        return grammar.myKey.GetModifiedProperty([.. pairs]);
    }

    LocaTagRequest GetBaseRequest()
    {
        var situation = new LocaTagRequest().AddResult(this);
        if (this is RecommendationResultAttribute decided) situation.Add(decided.entry.attribute);
        return situation.AddArchetype(context.archetype).Add(emotion);
    }
}
