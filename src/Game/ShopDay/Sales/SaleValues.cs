using Engine;
using Framework;

namespace Game;

/// <summary>A dynamic number that counts the offers of advice which the player has not yet taken up.</summary>
public sealed class NumberOfIdleRecommendationRequests : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => SaleBubbleVisualization.onIdleRecommendationsChanged += changed,
            static changed => SaleBubbleVisualization.onIdleRecommendationsChanged -= changed),
    ];

    protected override float Calculate(Date date) => SaleBubbleVisualization.IdleRecommendationRequestsCount;
}

/// <summary>
/// The value rule for properties that show a genre's sale chance in percent, as the shelves are stocked now. The
/// property's own boosts do not count.
/// </summary>
[Kind("GenreSaleChance")]
public sealed class GenreSaleChanceValue : ValueGetter
{
    const float DisplayOffset = -20;        // percentage points

    public Genre genre;

    public override float GetValue(float boosts) => GetModifierPercentage(boosts);

    public override string FormatValue(float value) =>
        base.FormatValue(Math.Clamp(GetValue(value) + DisplayOffset, 0, 100));

    public override float GetModifierPercentage(float sum) => GameState.IsSetup ? genre.ToSaleChance() : 0;
}
