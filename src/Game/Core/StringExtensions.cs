using System.Globalization;
using Engine;

namespace Game;

/// <summary>What the game does with texts all over the place.</summary>
public static class StringExtensions
{
    static readonly char[] wordEnds = [' ', '\t', '\r'];

    /// <summary>
    /// The number under which a name, or a name and what happened to it, is known in saves and tag tables. It never changes:
    /// old saves depend on it.
    /// </summary>
    public static int ToHash(this string? text, string? more = null)
    {
        int hash = 23;
        foreach (char letter in text ?? "") hash = unchecked(hash * 31 + letter);
        foreach (char letter in more ?? "") hash = unchecked(hash * 31 + letter);
        return hash;
    }

    /// <summary>The text of a key, with tokens filled in.</summary>
    public static string Localize(this string key, params ReadOnlySpan<BaseReplacementPair> pairs) => ((LocalizedString)key).GetModifiedProperty(pairs);

    public static bool TryLocalize(this string key, out string text)
    {
        bool exists = LocalizationManager.HasKey(key);
        text = exists ? key.Localize() : "";
        return exists;
    }

    public static string ToIntString(this int value, bool showPlus = false) =>
        value.ToString(showPlus ? "+0;-0;+0" : "0", CultureInfo.InvariantCulture);

    public static string ToMoneyString(this string amount) => amount + "Money_Symbol".Localize();
    public static string ToMoneyString(this int amount, bool showPlus = false) => amount.ToIntString(showPlus).ToMoneyString();
    public static string ToMoneyString(this float amount) => ((int)MathF.Round(amount)).ToMoneyString();

    /// <summary>"1st", as the current language counts.</summary>
    public static string ToOrdinal(this int number, bool richText = false) => LocalizationManager.Enumeration.ToOrdinal(number, richText);
    public static string ToOrdinalFullText(this int number, bool richText = false) => LocalizationManager.Enumeration.ToOrdinalFullText(number, richText);
    public static string ToCardinal(this int number) => LocalizationManager.Enumeration.ToCardinal(number);

    /// <summary>"1:02:05".</summary>
    public static string ToHourSecondsString(this int seconds) => TimeSpan.FromSeconds(seconds).ToString("g", LocalizationManager.cultureInfo);

    /// <summary>"#9C2B35", as tags in texts want it.</summary>
    public static string ToHexString(this Colour colour)
    {
        return $"#{Part(colour.R):X2}{Part(colour.G):X2}{Part(colour.B):X2}";
        static int Part(float value) => (int)MathF.Round(value * 255);
    }

    /// <summary>Places where a long word may break.</summary>
    public static string Hyphenate(this string text) => LocalizationManager.Hyphenate(text);

    /// <summary>Every Word Begins Like This.</summary>
    public static string CapitalizeLocalized(this string text) => string.Create(text.Length, text, static (letters, text) =>
    {
        for (int i = 0; i < text.Length; i++)
            letters[i] = i == 0 || wordEnds.Contains(text[i - 1]) ? char.ToUpper(text[i], LocalizationManager.cultureInfo) : text[i];
    });

    /// <summary>Takes out the marks ("^") and gives the letters behind them the wanted case.</summary>
    public static string AdjustCapitalization(this string text, bool uppercase)
    {
        if (!text.Contains('^')) return text;
        var culture = LocalizationManager.cultureInfo;
        Span<char> letters = text.Length <= 256 ? stackalloc char[text.Length] : new char[text.Length];
        int length = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == '^') continue;
            bool isMarked = i > 0 && text[i - 1] == '^';
            letters[length++] = !isMarked ? text[i] : uppercase ? char.ToUpper(text[i], culture) : char.ToLower(text[i], culture);
        }
        return new(letters[..length]);
    }
}
