using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>The catalogue of the game's languages, in the order in which they are offered to the player.</summary>
public sealed class LocalizationInfoProvider : Asset
{
    public LocalizationInfo[] availableLanguages = [];

    /// <summary>
    /// The addresses of translators' sheets. Reloading the texts reads these sheets too, whose texts then take the
    /// place of those in the files.
    /// </summary>
    public string[] sourceURLs = [];

    /// <summary>The languages that the player can choose.</summary>
    public IReadOnlyList<LocalizationInfo> Enabled =>
        [.. availableLanguages.Where(static language => language.isEnabled)];

    /// <summary>Returns the first enabled language. If there is none, logs an error and returns null.</summary>
    public LocalizationInfo? GetDefault()
    {
        if (Enabled is [var first, ..]) return first;

        Log.Error("No Language is enabled, this is not intended");
        return null;
    }

    /// <summary>Returns the operating system's language if the game has it, and otherwise the default one.</summary>
    public LocalizationInfo? GetSystemLanguage() =>
        TryGetMatch(Device.Language, out var match) ? match : GetDefault();

    /// <summary>Returns the enabled language with an id, ignoring case, or null.</summary>
    public LocalizationInfo? GetLocalizationInfo(string languageID) =>
        Enabled.FirstOrDefault(language => language.HasID(languageID));

    /// <summary>Finds an enabled language by its id or an alias. Logs a warning for an unknown identifier.</summary>
    public bool TryGetMatch(string identifier, [NotNullWhen(true)] out LocalizationInfo? match)
    {
        match = null;
        if (identifier == "") return false;

        match = Enabled.FirstOrDefault(language => language.IsMatch(identifier));
        if (match is null) Log.Warning($"Could not find a matching language for {identifier}");
        return match is not null;
    }
}
