using System.Globalization;
using Engine;

namespace Framework;

/// <summary>
/// The description of one language that the game offers, from <c>content/texts/languages.json</c>. The language's texts
/// are in the folder named by its id.
/// </summary>
public sealed class LocalizationInfo
{
    [Unique] public string LanguageID = "";
    public string[] additionalLanguageAliases = [];     // the names that operating systems report for the language
    public string cultureInfoID = "";                   // the .NET culture that formats numbers, such as "en-GB"
    public LocalizedString LanguageName = "";
    public bool enabled;                                // without it, only testers can choose it, and it may lack texts
    public string percentSign = "";                     // replaces the culture's percent symbol, unless blank
    public float charSpeedMultiplier = 1;               // factor on the speed of the typewriter effect
    public LocalizedEnumeration enumeration = new();
    public LocalizedFontAsset[] fonts = [];             // a later one wins where both name the same font
    public int minCharactersToStartOfWord = 1;          // hyphenation leaves at least this many letters before a break
    public int minCharactersToEndOfWord = 1;            // hyphenation leaves more than this many letters after a break

    /// <summary>Whether the player can choose this language. In the text debug mode every language can be.</summary>
    public bool isEnabled => enabled || LocalizationManager.IsDebugModeEnabled;

    /// <summary>Returns whether a string is this language's id, ignoring case.</summary>
    public bool HasID(string languageID) => LanguageID.Equals(languageID, StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns whether a string is this language's id or one of its aliases.</summary>
    public bool IsMatch(string identifier) => HasID(identifier) || additionalLanguageAliases.Contains(identifier);

    /// <summary>
    /// Creates this language's culture. An unknown culture logs a warning and gives the invariant one.
    /// </summary>
    public CultureInfo GetCultureInfo()
    {
        try
        {
            string name = CultureInfo.GetCultureInfo(cultureInfoID, predefinedOnly: true).Name;
            var culture = new CultureInfo(name, useUserOverride: false);
            if (!string.IsNullOrWhiteSpace(percentSign)) culture.NumberFormat.PercentSymbol = percentSign;
            KeepPercentSignOnLine(culture.NumberFormat);
            return culture;
        }
        catch (CultureNotFoundException)
        {
            Log.Warning($"[LocalizationManager] Unknown culture '{cultureInfoID}': "
                      + $"the language {LanguageID} uses the invariant culture.");
            return CultureInfo.InvariantCulture;
        }
    }

    /// <summary>Where a space sets off the percent sign, makes it one at which no line breaks.</summary>
    static void KeepPercentSignOnLine(NumberFormatInfo format)
    {
        const int WithSpace = 0, WithoutSpace = 1;
        if (format.PercentPositivePattern != WithSpace) return;

        format.PercentSymbol = '\u00A0' + format.PercentSymbol;
        format.PercentPositivePattern = format.PercentNegativePattern = WithoutSpace;
    }
}
