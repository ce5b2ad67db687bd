using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>The languages of the game, in the order in which players choose from them.</summary>
public sealed class LocalizationInfoProvider : Asset
{
    public LocalizationInfo[] availableLanguages = [];

    public IReadOnlyList<LocalizationInfo> Enabled => [.. availableLanguages.Where(static language => language.isEnabled)];

    public LocalizationInfo? GetDefault()
    {
        if (Enabled is [var first, ..]) return first;
        Log.Error("No Language is enabled, this is not intended");
        return null;
    }

    /// <summary>By its own name.</summary>
    public LocalizationInfo? GetLocalizationInfo(string languageID) => Enabled.FirstOrDefault(language => language.HasID(languageID));

    /// <summary>By its own name, or by what a device calls it.</summary>
    public bool TryGetMatch(string identifier, [NotNullWhen(true)] out LocalizationInfo? match)
    {
        match = identifier == "" ? null : Enabled.FirstOrDefault(language => language.IsMatch(identifier));
        if (match is null && identifier != "") Log.Warning($"Could not find a matching language for {identifier}");
        return match is not null;
    }
}
