using System.Globalization;
using Engine;

namespace Framework;

/// <summary>Text helpers for hashing names, localizing keys, formatting numbers and changing capitalization.</summary>
public static class StringExtensions
{
    const char CapitalizationMark = '^';
    const int MaxLengthOnStack = 256;

    static readonly char[] wordSeparators = [' ', '\t', '\r'];

    /// <summary>
    /// Returns a stable 32-bit hash of a text and an optional suffix. Save files use it as the key of recorded game
    /// events, so the algorithm must never change.
    /// </summary>
    public static int ToHash(this string? text, string? suffix = null)
    {
        int hash = 23;
        foreach (char letter in text ?? "") hash = unchecked(hash * 31 + letter);
        foreach (char letter in suffix ?? "") hash = unchecked(hash * 31 + letter);
        return hash;
    }

    /// <summary>Returns the text of a text key in the current language, with its tokens replaced.</summary>
    public static string Localize(this string key, params ReadOnlySpan<BaseReplacementPair> pairs) =>
        ((LocalizedString)key).GetModifiedProperty(pairs);

    /// <summary>
    /// Looks up a text key. Returns false and an empty text if the current language lacks it.
    /// </summary>
    public static bool TryLocalize(this string key, out string text)
    {
        bool exists = LocalizationManager.HasKey(key);
        text = exists ? key.Localize() : "";
        return exists;
    }

    /// <summary>
    /// Formats an integer in the invariant culture, optionally with a plus sign if it is not negative.
    /// </summary>
    public static string ToIntString(this int value, bool showPlus = false) =>
        value.ToString(showPlus ? "+0;-0;+0" : "0", CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns how many letters have to be inserted, deleted or replaced to turn one text into the other. Case matters.
    /// </summary>
    public static int GetLevenshteinDistanceTo(this string text, string other) => Spelling.EditDistance(text, other);

    /// <summary>Copies a text to the system clipboard, which keeps what it holds if the text is null.</summary>
    public static void CopyToClipboard(this string? text)
    {
        if (text is not null) Device.Clipboard = text;
    }

    /// <summary>Returns the text on the system clipboard.</summary>
    public static string FromClipboard() => Device.Clipboard;

    /// <summary>Returns an enum member's name in lower case, as picture names and mood tags spell it.</summary>
    public static string ToLowerName(this Enum member) => member.ToString().ToLowerInvariant();

    /// <summary>Appends the game's currency symbol to an amount of money.</summary>
    public static string ToMoneyString(this string amount) => amount + "Money_Symbol".Localize();

    public static string ToMoneyString(this int amount, bool showPlus = false) =>
        amount.ToIntString(showPlus).ToMoneyString();

    public static string ToMoneyString(this float amount) => ((int)MathF.Round(amount)).ToMoneyString();

    /// <summary>Formats a number as an ordinal with digits in the current language, such as "1st".</summary>
    public static string ToOrdinal(this int number, bool richText = false) =>
        LocalizationManager.Enumeration.ToOrdinal(number, richText);

    /// <summary>Formats a number as a spelled-out ordinal in the current language, such as "first".</summary>
    public static string ToOrdinalFullText(this int number, bool richText = false) =>
        LocalizationManager.Enumeration.ToOrdinalFullText(number, richText);

    /// <summary>Formats a number as a spelled-out cardinal in the current language, such as "one".</summary>
    public static string ToCardinal(this int number) => LocalizationManager.Enumeration.ToCardinal(number);

    /// <summary>
    /// Formats a number of seconds as hours, minutes and seconds, such as "2:02:05", after the days if there are any:
    /// "1:2:02:05".
    /// </summary>
    public static string ToHourSecondsString(this int seconds) =>
        TimeSpan.FromSeconds(seconds).ToString("g", LocalizationManager.cultureInfo);

    /// <summary>Formats a colour as a hex code without alpha for rich-text tags, such as "#9C2B35".</summary>
    public static string ToHexString(this Colour colour)
    {
        return $"#{ToByte(colour.R):X2}{ToByte(colour.G):X2}{ToByte(colour.B):X2}";

        static int ToByte(float channel) => (int)MathF.Round(channel * 255);
    }

    /// <summary>Inserts soft hyphens into a text where the current language allows its words to break.</summary>
    public static string Hyphenate(this string text) => LocalizationManager.Hyphenate(text);

    /// <summary>
    /// Converts the first letter of every word of a text to upper case, by the current language's rules.
    /// </summary>
    public static string CapitalizeLocalized(this string text) =>
        string.Create(text.Length, text, static (letters, text) =>
        {
            for (int i = 0; i < text.Length; i++)
            {
                bool beginsWord = i == 0 || wordSeparators.Contains(text[i - 1]);
                letters[i] = beginsWord ? ChangeCase(text[i], uppercase: true) : text[i];
            }
        });

    /// <summary>
    /// Removes the capitalization marks ("^") from a text and converts each marked letter to upper or lower case.
    /// </summary>
    public static string AdjustCapitalization(this string text, bool uppercase)
    {
        if (!text.Contains(CapitalizationMark)) return text;

        Span<char> letters = text.Length <= MaxLengthOnStack ? stackalloc char[text.Length] : new char[text.Length];
        int length = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == CapitalizationMark) continue;

            bool isMarked = i > 0 && text[i - 1] == CapitalizationMark;
            letters[length++] = isMarked ? ChangeCase(text[i], uppercase) : text[i];
        }

        return new(letters[..length]);
    }

    static char ChangeCase(char letter, bool uppercase)
    {
        var culture = LocalizationManager.cultureInfo;
        return uppercase ? char.ToUpper(letter, culture) : char.ToLower(letter, culture);
    }
}
