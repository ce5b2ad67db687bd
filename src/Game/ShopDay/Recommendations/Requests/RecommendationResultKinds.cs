using static Game.RecommendationResultEmotion;
using static Game.RecommendationResultEmotionHelpers;

namespace Game;

/// <summary>The result of declining to recommend a book.</summary>
public sealed class FailedAborted(RequestContext context) : RecommendationResult(context, Sad, -0.2f);

/// <summary>The result of recommending the very book that the visitor said they own.</summary>
public sealed class FailedSameBook(RequestContext context) : RecommendationResult(context, Angry, -1);

/// <summary>The result of a book that the visitor takes although no entry of their taste speaks for it.</summary>
public sealed class NothingGoodButSuccess(RequestContext context) : RecommendationResult(context, Surprised, 0.15f);

/// <summary>Base class of the results that one entry of the visitor's taste decided. The reply names it.</summary>
public abstract class RecommendationResultAttribute(
    RequestContext context, RecommendationResultEmotion emotion, float outcome, BookTasteEntry entry)
    : RecommendationResult(context, emotion, outcome)
{
    public BookTasteEntry entry { get; } = entry;
}

/// <summary>The result of a book that has what the visitor wants.</summary>
public sealed class SuccessAttribute(RequestContext context, float outcome, BookTasteEntry entry)
    : RecommendationResultAttribute(context, GetEmotionFromNormalizedSuccess(outcome), outcome, entry);

/// <summary>The result of a book that lacks what the visitor wants.</summary>
public sealed class FailedWantedAttribute(RequestContext context, float outcome, BookTasteEntry entry)
    : RecommendationResultAttribute(context, GetEmotionFromNormalizedSuccess(outcome), outcome, entry);

/// <summary>The result of a book that has what the visitor refuses.</summary>
public sealed class FailedUnwantedAttribute(RequestContext context, float outcome, BookTasteEntry entry)
    : RecommendationResultAttribute(context, Angry, outcome, entry);
