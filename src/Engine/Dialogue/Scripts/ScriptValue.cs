using System.Globalization;

namespace Engine;

/// <summary>What scripts reckon with: numbers (always <c>double</c>), texts, and true or false.</summary>
static class ScriptValue
{
    /// <summary>How a script sees a C# type.</summary>
    public static Type TypeOf(Type type) => type == typeof(string) || type == typeof(bool) ? type : typeof(double);

    public static string NameOf(Type type) =>
        TypeOf(type) == typeof(string) ? "a text" : type == typeof(bool) ? "true or false" : type == typeof(int) ? "a whole number" : "a number";

    /// <summary>What stands in for a value that is missing.</summary>
    public static object NeutralOf(Type type) => type == typeof(string) ? "" : type == typeof(bool) ? false : 0.0;

    public static string ToText(object value) => value switch
    {
        bool flag => flag ? "true" : "false",
        double number => number.ToString("0.##", CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    /// <summary>A flag may be stored as a number, which is true above 0. Whole numbers are rounded, halves to the even one.</summary>
    public static object To(Type type, object value) =>
        type.IsInstanceOfType(value) ? value
        : type == typeof(string) ? ToText(value)
        : type == typeof(bool) ? Convert.ToDouble(value, CultureInfo.InvariantCulture) > 0
        : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);

    /// <summary>Reads an argument as it stands in the script; null when it does not fit.</summary>
    public static object? Parse(Type type, string text) =>
        type == typeof(string) ? text
        : type == typeof(bool) ? bool.TryParse(text, out bool flag) ? flag : null
        : type == typeof(int) ? int.TryParse(text, CultureInfo.InvariantCulture, out int whole) ? whole : null
        : double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) ? number : null;
}
