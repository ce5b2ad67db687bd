using Framework;

namespace Game;

/// <summary>Base class of the ways in which a slider's value is written for the player.</summary>
public abstract class SettingUnit
{
    /// <summary>Writes a value as the current language does.</summary>
    public abstract string ToString(float value);

    protected static string Format(float value, string format) =>
        value.ToString(format, LocalizationManager.cultureInfo);
}

/// <summary>Writes 0.5 as 50 %.</summary>
public sealed class PercentileUnit : SettingUnit
{
    public override string ToString(float value) => Format(value, "P0");
}

/// <summary>Writes a whole number of pixels.</summary>
public sealed class PixelUnit : SettingUnit
{
    static readonly LocalizedString unit = "Unit_Pixel";

    public override string ToString(float value) => Format(value, "F0") + unit.GetPropertyClean();
}

/// <summary>Writes a number with one decimal, and no unit.</summary>
public sealed class AbsoluteUnit : SettingUnit
{
    public override string ToString(float value) => Format(value, "F1");
}

/// <summary>Writes a number in a format and with a unit of its own, such as seconds.</summary>
public sealed class CustomUnit : SettingUnit
{
    public required LocalizedString unit;

    /// <summary>A numeric format of .NET, such as F0 for whole numbers.</summary>
    public string formatSpecifier = "F1";

    public override string ToString(float value) => Format(value, formatSpecifier) + unit.GetPropertyClean();
}
