/*
 * Conditions on the language, on debug mode and on the presence of a text, each pairing a test
 * with the event after which its answer may differ.
 */
namespace Game;

/// <summary>Asks about the player's language.</summary>
public abstract class LocalizationCondition : Condition
{
    /// <summary>
    /// The event also comes when texts are reread or key overrides announce a change, so the
    /// language may still be the same.
    /// </summary>
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => LocalizationManager.onLanguageChanged += changed,
            static changed => LocalizationManager.onLanguageChanged -= changed),
    ];
}

/// <summary>Is this the language?</summary>
public sealed class LanguageCondition : LocalizationCondition
{
    public string languageID = "";

    /// <summary>
    /// False until a first language has loaded; case is ignored, so "EN" matches "en".
    /// </summary>
    protected override bool EvaluateNonNegated(Date date) =>
        LocalizationManager.IsSetup && LocalizationManager.currentLanguage.Equals(languageID, StringComparison.OrdinalIgnoreCase);
}

/// <summary>Are unfinished languages shown?</summary>
public sealed class LocaDebugModeEnabled : Condition
{
    /// <summary>
    /// EnableDebugMode sets the flag before it raises this event, so a test made in response
    /// already sees true.
    /// </summary>
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => LocalizationManager.OnDebugModeEnabled += changed,
            static changed => LocalizationManager.OnDebugModeEnabled -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => LocalizationManager.IsDebugModeEnabled;
}

/// <summary>Does the language have this text?</summary>
public sealed class LocalizedStringCondition : LocalizationCondition
{
    public LocalizedString key = "";

    protected override bool EvaluateNonNegated(Date date) => key.Exists;
}
