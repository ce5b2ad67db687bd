using Framework;

namespace Game;

/// <summary>The number of books that the player has recommended with success today.</summary>
public sealed class SuccessfullRecommendationsPerDayDynamicInt : DynamicInt
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        Date.Today,
        new ChangeSource(
            static changed => RecommendationManager.onRecommendSuccessStatic += changed,
            static changed => RecommendationManager.onRecommendSuccessStatic -= changed),
    ];

    protected override int CalculateInt(Date date) => DayData.Today.SuccessfullRecommendations;
}

/// <summary>The number of wishes that the visitor on the advice screen has put into words, or 0.</summary>
public sealed class SpokenWishes : DynamicInt
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        RecommendationManager.GetRecommendationStateToggle(),
        new ChangeSource(
            static changed => RecommendationManager.onRequestRefresh += changed,
            static changed => RecommendationManager.onRequestRefresh -= changed),
    ];

    protected override int CalculateInt(Date date) => RecommendationManager.Instance?.request?.SpokenWishes ?? 0;
}

/// <summary>The pages of the book that the player has just recommended, or 0. It reports no changes.</summary>
public sealed class LastReccomendedBookPageCount : DynamicInt
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override int CalculateInt(Date date) =>
        RecommendationManager.Instance?.testResult?.bookProfile?.pages ?? 0;
}
