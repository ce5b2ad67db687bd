using System.Globalization;
using System.Text;

namespace Framework;

/// <summary>A language's rules for writing numbers as ordinals ("1st") and as words ("first", "one").</summary>
public sealed class LocalizedEnumeration
{
    /// <summary>
    /// Ordinal suffixes by the last digits of a number; the longest match wins: <c>"": "th", "1": "st", "11": "th"</c>.
    /// The entry <c>"=1"</c> matches only the number 1 itself.
    /// </summary>
    public Dictionary<string, string> suffixes = [];

    /// <summary>
    /// Whether ordinal suffixes are superscript in rich text. There, a raised letter such as "º" is a plain one.
    /// </summary>
    public bool isSuperscript;

    // The variants of these texts are the words for 0, 1, 2 and so on.
    public LocalizedString fullTextOrdinals = "Ordinal_Numbers";
    public LocalizedString fullTextCardinals = "Cardinal_Numbers";

    /// <summary>Returns a number in digits with its ordinal suffix, such as "21st".</summary>
    public string ToOrdinal(int number, bool richText)
    {
        string digits = number.ToString(CultureInfo.InvariantCulture);
        string suffix = FindSuffix(digits);
        if (!isSuperscript || !richText || suffix == "") return digits + suffix;

        return $"{digits}<sup>{suffix.Normalize(NormalizationForm.FormKC)}</sup>";
    }

    /// <summary>
    /// Returns an ordinal as a word, such as "third", or in digits if the language has no word for it.
    /// </summary>
    public string ToOrdinalFullText(int number, bool richText) =>
        FindWord(fullTextOrdinals, number) ?? ToOrdinal(number, richText);

    /// <summary>Returns a number as a word, such as "three", or in digits if the language has no word for it.</summary>
    public string ToCardinal(int number) =>
        FindWord(fullTextCardinals, number) ?? number.ToString(CultureInfo.InvariantCulture);

    static string? FindWord(LocalizedString words, int number) => words.GetBaseStrings().ElementAtOrDefault(number);

    string FindSuffix(string digits)
    {
        if (suffixes.TryGetValue("=" + digits, out string? suffix)) return suffix;

        for (int start = 0; start <= digits.Length; start++)
        {
            if (suffixes.TryGetValue(digits[start..], out suffix)) return suffix;
        }

        return "";
    }
}
