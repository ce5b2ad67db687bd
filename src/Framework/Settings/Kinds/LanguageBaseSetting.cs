using Engine;
using static Framework.LocalizationManager;

namespace Framework;

/// <summary>
/// The language setting, saved as a language identifier. "auto" selects the operating system's language if the game has
/// it, and the default language otherwise.
/// </summary>
public sealed class LanguageBaseSetting : StringBaseSettingValue
{
    protected override IReadOnlyList<string> Choices =>
        [.. Languages.Enabled.Select(static language => language.LanguageID)];

    public override void Setup() => OnDebugModeEnabled += InvokeEnumeratorChanged;

    /// <summary>Switches to the next language on offer; after the last, to the first.</summary>
    public void CycleToNextLanguage() => SetCurrent((GetCurrentIndex() + 1) % Choices.Count);

    /// <summary>Switches to the previous language on offer; before the first, to the last.</summary>
    public void CycleToNextLanguageBackwards() =>
        SetCurrent((GetCurrentIndex() + Choices.Count - 1) % Choices.Count);

    protected override void OnValueChanged() => Log.Message($"Changed Language to: {Value}");

    protected override string NameOf(string choice) =>
        Languages.GetLocalizationInfo(choice)!.LanguageName.GetPropertyClean();

    protected override bool TryParse(string text, out string value)
    {
        bool isAutomatic = text == "" || text.Equals("auto", StringComparison.OrdinalIgnoreCase);
        value = (isAutomatic ? Languages.GetSystemLanguage() : Languages.GetLocalizationInfo(text))?.LanguageID ?? "";
        return value != "";
    }
}

/// <summary>The developers' setting that reloads all texts when it is turned on, and then turns itself off.</summary>
public sealed class RefreshLocalization : BoolBaseSettingValue
{
    protected override async void OnValueChanged()
    {
        if (!Value) return;

        await Refresh();
        Value = false;
    }
}
