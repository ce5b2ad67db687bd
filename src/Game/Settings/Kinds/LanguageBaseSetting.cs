using Engine;

namespace Game;

/// <summary>The language of all texts, by its identifier. "auto" stands for that of the player's system, where the game speaks it.</summary>
public sealed class LanguageBaseSetting : ChoiceSetting<string>
{
    protected override IReadOnlyList<string> Choices => [.. LocalizationManager.Languages.Enabled.Select(static language => language.LanguageID)];

    static string SystemLanguage => (LocalizationManager.Languages.TryGetMatch(Device.Language, out var match) ? match : LocalizationManager.Languages.GetDefault())?.LanguageID ?? "";

    protected override string NameOf(string choice) => LocalizationManager.Languages.GetLocalizationInfo(choice)!.LanguageName.GetPropertyClean();
    protected override string ToText(string value) => value;

    protected override bool TryRead(string text, out string value)
    {
        value = text.ToUpperInvariant() is "" or "AUTO" ? SystemLanguage : LocalizationManager.Languages.GetLocalizationInfo(text)?.LanguageID ?? "";
        return value != "";
    }
}
