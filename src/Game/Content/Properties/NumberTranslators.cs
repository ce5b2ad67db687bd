using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>A way to write numbers that many properties share.</summary>
public sealed class ScriptableNumberTranslator : Asset
{
    public required NumberTranslator numberTranslator;
}

/// <summary>Writes a number for the player, as the current language does it.</summary>
public abstract class NumberTranslator
{
    public abstract string Translate(float number);

    protected static string Sign(float number, bool isWanted) => isWanted && number >= 0 ? "+" : "";
}

[Kind("NaturalNumber")]
public sealed class NaturalNumberTranslator : NumberTranslator
{
    public LocalizedString? unit;
    public bool includeSignIfPositive = true;

    public override string Translate(float number) =>
        Sign(number, includeSignIfPositive) + ((int)MathF.Round(number)).ToString(LocalizationManager.cultureInfo) + unit?.GetPropertyClean();
}

/// <summary>15 is 15 %.</summary>
[Kind("Percentile")]
public sealed class PercentileTranslator : NumberTranslator
{
    public bool includeSignIfPositive = true;
    [AllowedValues("P0", "P1", "P2")] public string format = "P0";      // the digit says how many decimals

    public override string Translate(float number) =>
        Sign(number, includeSignIfPositive) + ((decimal)number / 100).ToString(format, LocalizationManager.cultureInfo);
}

/// <summary>Words instead of numbers: the text of the highest threshold that is passed, otherwise the first.</summary>
[Kind("StringLookup")]
public sealed class StringLookupTranslator : NumberTranslator
{
    public required ThresholdPair[] _thresholdPairs;

    public sealed class ThresholdPair
    {
        public float min;
        public required LocalizedString result;
    }

    public override string Translate(float number) =>
        (_thresholdPairs.Where(pair => pair.min < number).MaxBy(pair => pair.min) ?? _thresholdPairs.MinBy(pair => pair.min))?.result.GetPropertyClean() ?? "";
}

/// <summary>For players who prefer words to numbers, or the other way round.</summary>
[Kind("Simplifiable")]
public sealed class SimplifiableTranslator : NumberTranslator
{
    public required NumberTranslator complex, simplified;
    public Conditional simplify = new();

    public override string Translate(float number) => (simplify.Evaluate() ? simplified : complex).Translate(number);
}
