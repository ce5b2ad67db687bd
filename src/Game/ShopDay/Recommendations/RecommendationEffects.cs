using Framework;

namespace Game;

/// <summary>
/// An effect that tunes how easy the visitors' requests are, and follows its two values until it is stopped. The last
/// ones then stay.
/// </summary>
public sealed class SetRecommDifficulty : Effect, IStoppableEffect
{
    /// <inheritdoc cref="RecommendationRequestUtility.EasinessFactor"/>
    public DynamicFloat easinessFactor = 20;

    /// <inheritdoc cref="RecommendationRequestUtility.MaxSuccessweight"/>
    public DynamicInt maxSuccessWeight = 10;

    SetupUpdatable<float>? easiness;
    SetupUpdatable<int>? successWeight;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        easiness?.Dispose();
        successWeight?.Dispose();
        easiness = null;
        successWeight = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        easiness ??= easinessFactor.Setup(static value => RecommendationRequestUtility.EasinessFactor = value);
        successWeight ??= maxSuccessWeight.Setup(static value => RecommendationRequestUtility.MaxSuccessweight = value);
    }
}
