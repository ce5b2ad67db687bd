using System.Globalization;
using Engine;

namespace Game;

/// <summary>A language the game offers: one entry of <c>content/texts/languages.json</c>. Its texts lie in the folder of its name.</summary>
public sealed class LocalizationInfo
{
    public string LanguageID = "";
    public string[] additionalLanguageAliases = [];     // what systems call it
    public string cultureInfoID = "";                   // how numbers are written
    public LocalizedString LanguageName = "";
    public bool enabled = true;
    public string percentSign = "";                     // where the culture's own will not do
    public float charSpeedMultiplier = 1;               // how fast speech appears
    public LocalizedEnumeration enumeration = new();
    public int minCharactersToStartOfWord = 2;          // a hyphen leaves at least so many letters before it
    public int minCharactersToEndOfWord = 2;            // and one more than this behind

    public bool isEnabled => enabled || LocalizationManager.IsDebugModeEnabled;

    public bool HasID(string languageID) => LanguageID.Equals(languageID, StringComparison.OrdinalIgnoreCase);
    public bool IsMatch(string identifier) => HasID(identifier) || additionalLanguageAliases.Contains(identifier);

    public CultureInfo GetCultureInfo()
    {
        try
        {
            var culture = new CultureInfo(CultureInfo.GetCultureInfo(cultureInfoID, predefinedOnly: true).Name, useUserOverride: false);
            if (!string.IsNullOrWhiteSpace(percentSign)) culture.NumberFormat.PercentSymbol = percentSign;
            return culture;
        }
        catch (CultureNotFoundException)
        {
            Log.Warning($"[LocalizationManager] This system knows no culture '{cultureInfoID}': numbers are written plainly in {LanguageID}.");
            return CultureInfo.InvariantCulture;
        }
    }
}
