using System.ComponentModel.DataAnnotations;
using Engine;

namespace Framework;

/// <summary>An asset that gives a number format a name, so that many gameplay properties can share it.</summary>
public sealed class ScriptableNumberTranslator : Asset
{
    public required INumberTranslator numberTranslator;

    /// <inheritdoc cref="INumberTranslator.Translate"/>
    public string Translate(float number) => numberTranslator.Translate(number);
}

/// <summary>A number format, which turns a number into text for the player in the current language.</summary>
public interface INumberTranslator
{
    string Translate(float number);

    /// <summary>
    /// Returns "+" for a number that is not negative if a plus sign is wanted, and an empty text otherwise.
    /// </summary>
    protected static string GetPlusSign(float number, bool isWanted) => isWanted && number >= 0 ? "+" : "";
}

/// <summary>
/// Base class of number formats that write a rounded whole number, with an optional plus sign and unit.
/// </summary>
public abstract class WholeNumberTranslator : INumberTranslator
{
    public bool includeSignIfPositive = true;

    /// <summary>The text that follows the digits of a number.</summary>
    protected abstract string UnitText { get; }

    public string Translate(float number)
    {
        string digits = ((int)MathF.Round(number)).ToString(LocalizationManager.cultureInfo);
        return INumberTranslator.GetPlusSign(number, includeSignIfPositive) + digits + UnitText;
    }
}

/// <summary>A number format that writes a whole number with a unit that is the same in every language.</summary>
[Kind("NaturalNumber")]
public sealed class NaturalNumberTranslator : WholeNumberTranslator
{
    public string unit = "";

    protected override string UnitText => unit;
}

/// <summary>A number format that writes a whole number with the current language's text of a unit.</summary>
[Kind("NaturalNumberLocalized")]
public sealed class LocalizedNaturalNumberTranslator : WholeNumberTranslator
{
    public required LocalizedString unit;

    protected override string UnitText => unit.GetPropertyClean();
}

/// <summary>A number format that writes percentage points as a percentage, so that 15 becomes "+15%".</summary>
[Kind("Percentile")]
public sealed class PercentileTranslator : INumberTranslator
{
    public bool includeSignIfPositive = true;

    /// <summary>The .NET percent format string, whose digit is the number of decimal places.</summary>
    [AllowedValues("P0", "P1", "P2")] public string format = "P0";

    public string Translate(float number)
    {
        string percentage = ((decimal)number / 100).ToString(format, LocalizationManager.cultureInfo);
        return INumberTranslator.GetPlusSign(number, includeSignIfPositive) + percentage;
    }
}

/// <summary>
/// A number format that writes a word instead of digits: the text of the highest threshold that the number exceeds, or
/// else the text of the lowest threshold.
/// </summary>
[Kind("StringLookup")]
public sealed class StringLookupTranslator : INumberTranslator
{
    public required ThresholdPair[] _thresholdPairs;

    public string Translate(float number)
    {
        var highestExceeded = _thresholdPairs.Where(pair => pair.min < number).MaxBy(static pair => pair.min);
        var chosen = highestExceeded ?? _thresholdPairs.MinBy(static pair => pair.min);
        return chosen?.result.GetPropertyClean() ?? "";
    }

    /// <summary>
    /// One step of a scale that shows numbers as words: a threshold, and the text for numbers above it.
    /// </summary>
    public sealed class ThresholdPair
    {
        public float min;
        public required LocalizedString result;
    }
}

/// <summary>A number format that switches from a detailed format to a simplified one while a condition holds.</summary>
[Kind("Simplifiable")]
public sealed class SimplifiableTranslator : INumberTranslator
{
    public required INumberTranslator complex, simplified;
    public Conditional simplify = new();

    public string Translate(float number) => (simplify.Evaluate() ? simplified : complex).Translate(number);
}
