using Engine;
using static Game.LocalizationManager;

namespace Game;

/// <summary>The language of all texts, by its identifier. "auto" stands for that of the player's system, where the game speaks it.</summary>
public sealed class LanguageBaseSetting : ChoiceSetting<string>
{
    protected override IReadOnlyList<string> Choices => [.. Languages.Enabled.Select(static language => language.LanguageID)];

    protected override string NameOf(string choice) => Languages.GetLocalizationInfo(choice)!.LanguageName.GetPropertyClean();
    protected override string Format(string value) => value;

    protected override bool TryParse(string text, out string value)
    {
        bool isAutomatic = text == "" || text.Equals("auto", StringComparison.OrdinalIgnoreCase);
        value = (isAutomatic ? OfSystem() : Languages.GetLocalizationInfo(text))?.LanguageID ?? "";
        return value != "";
    }

    static LocalizationInfo? OfSystem() => Languages.TryGetMatch(Device.Language, out var match) ? match : Languages.GetDefault();
}
