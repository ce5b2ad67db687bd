namespace Framework;

/// <summary>Base class of the conditions that are evaluated again when the language changes.</summary>
public abstract class LocalizationCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => LocalizationManager.onLanguageChanged += changed,
            static changed => LocalizationManager.onLanguageChanged -= changed),
    ];
}

/// <summary>A condition that holds while the current language has a given id, ignoring case.</summary>
public sealed class LanguageCondition : LocalizationCondition
{
    [NameOf<LocalizationInfo>(nameof(LocalizationInfo.LanguageID), IgnoresCase = true)] public string languageID = "";

    protected override bool EvaluateNonNegated(Date date) =>
        LocalizationManager.IsSetup
        && LocalizationManager.currentLanguage.Equals(languageID, StringComparison.OrdinalIgnoreCase);
}

/// <summary>A condition that holds while the text debug mode is on, which offers unfinished languages.</summary>
public class LocaDebugModeEnabled : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => LocalizationManager.OnDebugModeEnabled += changed,
            static changed => LocalizationManager.OnDebugModeEnabled -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => LocalizationManager.IsDebugModeEnabled;
}

/// <summary>
/// A condition that holds while the text debug mode is on, and reports changes also where content switches that off.
/// </summary>
public sealed class LocaDebugCompileCondition : LocaDebugModeEnabled
{
    private protected override bool ReportsChanges => true;
}

/// <summary>A condition that holds while the current language has a text for a given key.</summary>
public sealed class LocalizedStringCondition : LocalizationCondition
{
    public LocalizedString key = "";

    protected override bool EvaluateNonNegated(Date date) => key.Exists;
}
