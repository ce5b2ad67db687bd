using Engine;

namespace Game;

/// <summary>Makes the value of a <see cref="BoostableProperty"/> from the sum of its boosts, and writes it out.</summary>
public abstract class ValueGetter
{
    public ScriptableNumberTranslator? numberTranslator;

    public abstract float GetValue(float boosts);

    public virtual string FormatValue(float value) =>
        numberTranslator is null ? value.ToString(LocalizationManager.cultureInfo) : numberTranslator.numberTranslator.Translate(value);

    /// <summary>What the percentages of the boosts add up to.</summary>
    public virtual float GetModifierPercentage(float sum) => sum;
}

/// <summary>Percent of something, 100 without boosts.</summary>
[Kind("Percentile")]
public sealed class PercentileValue : ValueGetter
{
    public float basePercent = 100;

    public override float GetValue(float boosts) => basePercent + boosts;
}

/// <summary>The boosts alone: how much better a genre sells.</summary>
[Kind("Genre")]
public sealed class GenreValue : ValueGetter
{
    public override float GetValue(float boosts) => boosts;
}

[Kind("Multiplier")]
public sealed class MultiplierValue : ValueGetter
{
    public float baseMultiplier = 1;

    public override float GetValue(float boosts) => baseMultiplier * (MathF.Round(boosts) * 0.01f + 1);
}

/// <summary>A count that every boost raises by its percentage points.</summary>
[Kind("NaturalNumber")]
public sealed class NaturalNumberValue : ValueGetter
{
    public int baseValue;

    public override float GetValue(float boosts) => baseValue + MathF.Round(boosts);
}

/// <summary>For properties that only have a name.</summary>
[Kind("None")]
public sealed class NoValue : ValueGetter
{
    public override float GetValue(float boosts) => 1;
    public override string FormatValue(float value) => "";
}

/// <summary>Shows the same text whatever the value.</summary>
[Kind("CustomString")]
public sealed class CustomStringValue : ValueGetter
{
    public required LocalizedString localizedString;

    public override float GetValue(float boosts) => 1;
    public override string FormatValue(float value) => localizedString.GetPropertyClean();
}
