using Engine;

namespace Framework;

/// <summary>
/// An effect that raises or lowers a property until it is stopped or reset. Each further start adds to the boost.
/// </summary>
public sealed class BoostProperty : Effect, IStoppableEffect, IResetableEffect, IMultipliableEffect, IDescribable
{
    /// <summary>The boost, in percentage points or in the property's own unit.</summary>
    [RequiredInContent, FormerName("percentage")] public float value;

    public required BoostableProperty property;

    BoostObject? boost;
    float currentMultiplier = 1;

    /// <summary>
    /// What one start adds to the boost: <see cref="value"/> times the multiplier last set by
    /// <see cref="SetMultiplier"/>. The carrier's attributes multiply it further.
    /// </summary>
    public float Value => value * currentMultiplier;

    public void SetMultiplier(float multiplier)
    {
        bool hasChanged = !multiplier.IsNearly(currentMultiplier);
        currentMultiplier = multiplier;
        if (hasChanged) boost?.Set(Value);
    }

    public string GetDescription(GameplayEffect gameplayEffect) =>
        property.DescribeSingleEffect(BoostObject.CalculateBoostPercentage(value, property, gameplayEffect));

    public void ResetEffect(GameplayEffect gameplayEffect) => RemoveEffect(gameplayEffect);

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        boost?.Dispose();
        boost = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (boost is not null)
        {
            boost.Add(Value);
            return;
        }

        boost = new(Value, gameplayEffect, property);
        property.AddBoost(boost);
    }
}
