using Framework;

namespace Game;

/// <summary>Condition that holds while the visitor on the advice screen shows one of some emotions.</summary>
public sealed class RecommendationEmotionResultCondition : Condition
{
    public RecommendationResultEmotion[] allowedEmotions = [RecommendationResultEmotion.Surprised];

    protected override IEnumerable<IUpdatable> Sources =>
    [
        RecommendationManager.GetRecommendationStateToggle(),
        new ChangeSource(
            static changed => RecommendationManager.OnRecommendStatic += changed,
            static changed => RecommendationManager.OnRecommendStatic -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        RecommendationManager.Instance?.testResult is { } result
        && RecommendationManager.GetRecommendationStateToggle().on
        && allowedEmotions.Contains(result.emotion);
}
