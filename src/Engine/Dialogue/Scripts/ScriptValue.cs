using System.Globalization;

namespace Engine;

/// <summary>
/// Converts between C# values and the three value types of dialogue scripts: <c>double</c>, <c>string</c> and
/// <c>bool</c>.
/// </summary>
static class ScriptValue
{
    static CultureInfo Culture => CultureInfo.InvariantCulture;

    /// <summary>Maps a C# type to a dialogue script type: anything but a string or a bool is a double.</summary>
    public static Type GetScriptType(Type type) =>
        type == typeof(string) || type == typeof(bool) ? type : typeof(double);

    /// <summary>Names a type in words for script error messages, such as "a whole number".</summary>
    public static string Describe(Type type)
    {
        if (type == typeof(string)) return "a text";
        if (type == typeof(bool)) return "true or false";
        return type == typeof(int) ? "a whole number" : "a number";
    }

    /// <summary>Returns the default value of a script type: an empty string, false or 0.</summary>
    public static object GetDefault(Type type)
    {
        if (type == typeof(string)) return "";
        return type == typeof(bool) ? false : 0.0;
    }

    /// <summary>Formats a script value for display in a line of dialogue, with at most two decimals.</summary>
    public static string ToText(object value) => value switch
    {
        bool flag => flag ? "true" : "false",
        double number => number.ToString("0.##", Culture),
        _ => Convert.ToString(value, Culture) ?? "",
    };

    /// <summary>
    /// Converts a script value to a C# type. A number above 0 converts to true; conversion to an integer rounds, with
    /// halves going to the even number.
    /// </summary>
    public static object ConvertTo(Type type, object value)
    {
        if (type.IsInstanceOfType(value)) return value;
        if (type == typeof(string)) return ToText(value);
        if (type == typeof(bool)) return Convert.ToDouble(value, Culture) > 0;
        return Convert.ChangeType(value, type, Culture);
    }

    /// <summary>Parses a literal command argument as the given type. Returns null if the text does not fit.</summary>
    public static object? Parse(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return bool.TryParse(text, out bool flag) ? flag : null;
        if (type == typeof(int)) return int.TryParse(text, Culture, out int integer) ? integer : null;
        return double.TryParse(text, NumberStyles.Float, Culture, out double number) ? number : null;
    }
}
