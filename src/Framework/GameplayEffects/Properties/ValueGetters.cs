using Engine;

namespace Framework;

/// <summary>
/// Base class of the rules that turn the sum of a <see cref="BoostableProperty"/>'s boosts into the property's value
/// and format numbers of that property for the player.
/// </summary>
public abstract class ValueGetter
{
    public ScriptableNumberTranslator? numberTranslator;

    /// <summary>
    /// Returns a property's value for a sum of bonuses and penalties, given in percentage points.
    /// </summary>
    public abstract float GetValue(float boosts);

    /// <summary>Formats a property's value with the assigned number format, or plainly if there is none.</summary>
    public virtual string FormatValue(float value) =>
        numberTranslator?.Translate(value) ?? value.ToString(LocalizationManager.cultureInfo);

    /// <summary>
    /// Turns the plain sum of a property's bonuses and penalties into the total that takes effect; by default the
    /// two are equal.
    /// </summary>
    public virtual float GetModifierPercentage(float sum) => sum;
}

/// <summary>A rule that computes a property by adding its bonuses to a base percentage, 100 by default.</summary>
[Kind("Percentile")]
public sealed class PercentileValue : ValueGetter
{
    public float basePercent = 100;

    public override float GetValue(float boosts) => basePercent + boosts;
}

/// <summary>
/// A rule that computes a property as the plain sum of its bonuses, as for a book genre's sale bonus.
/// </summary>
[Kind("Genre")]
public sealed class GenreValue : ValueGetter
{
    public override float GetValue(float boosts) => boosts;
}

/// <summary>
/// A rule that computes a property as a fraction, the sum of its bonuses in percent, so that +25 gives 0.25.
/// </summary>
[Kind("Fraction")]
public sealed class FractionValue : ValueGetter
{
    public override float GetValue(float boosts) => boosts * 0.01f;
}

/// <summary>
/// A rule that computes a property by scaling a base multiplier by its bonuses in percent, so that +50 gives 1.5
/// times.
/// </summary>
[Kind("Multiplier")]
public sealed class MultiplierValue : ValueGetter
{
    public float baseMultiplier = 1;

    public override float GetValue(float boosts) => baseMultiplier * (MathF.Round(boosts) * 0.01f + 1);
}

/// <summary>
/// A rule that computes a property which is a count: a base number plus the rounded sum of its bonuses.
/// </summary>
[Kind("NaturalNumber")]
public sealed class NaturalNumberValue : ValueGetter
{
    public int baseValue;

    public override float GetValue(float boosts) => baseValue + MathF.Round(boosts);
}

/// <summary>The value rule for properties that are only a label: the value is always 1 and is not shown.</summary>
[Kind("None")]
public sealed class NoValue : ValueGetter
{
    public override float GetValue(float boosts) => 1;
    public override string FormatValue(float value) => "";
}

/// <summary>
/// The value rule for properties that show a fixed localized text instead of a number. The value is always 1.
/// </summary>
[Kind("CustomString")]
public sealed class CustomStringValue : ValueGetter
{
    public required LocalizedString localizedString;

    public override float GetValue(float boosts) => 1;
    public override string FormatValue(float value) => localizedString.GetPropertyClean();
}
