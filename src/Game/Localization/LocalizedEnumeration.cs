using System.Globalization;

namespace Game;

/// <summary>
/// How a language counts. Endings are found by the last digits of a number, the longest that fit: <c>"": "th", "1": "st",
/// "11": "th"</c>. <c>"=1"</c> means the number itself and no other.
/// </summary>
public sealed class LocalizedEnumeration
{
    public Dictionary<string, string> endings = [];
    public bool raised;                         // 1st, with the letters above the line

    public LocalizedString fullTextOrdinals = "Ordinal_Numbers";        // variants from zero upward
    public LocalizedString fullTextCardinals = "Cardinal_Numbers";

    public string ToOrdinal(int number, bool richText)
    {
        string digits = number.ToString(CultureInfo.InvariantCulture), ending = EndingOf(digits);
        return raised && richText && ending != "" ? $"{digits}<sup>{ending}</sup>" : digits + ending;
    }

    public string ToOrdinalFullText(int number, bool richText) => Word(fullTextOrdinals, number) ?? ToOrdinal(number, richText);
    public string ToCardinal(int number) => Word(fullTextCardinals, number) ?? number.ToString(CultureInfo.InvariantCulture);

    static string? Word(LocalizedString words, int number) => words.GetBaseStrings().ElementAtOrDefault(number);

    string EndingOf(string digits)
    {
        if (endings.TryGetValue("=" + digits, out string? ending)) return ending;
        for (int i = 0; i <= digits.Length; i++)
            if (endings.TryGetValue(digits[i..], out ending)) return ending;
        return "";
    }
}
