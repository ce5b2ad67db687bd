using Engine;
using Framework;

namespace Game;

/// <summary>
/// Looks up lines of dialogue in the texts of the current language. English lines may stand in the scripts alone. A
/// line that another language lacks is shown in English, and marked: like any other text as long as the language is not
/// enabled, and afterwards in red.
/// </summary>
public sealed class LineProvider : ILineProvider
{
    /// <summary>The dialogue line that was looked up last, or null.</summary>
    public LocalizedLine? CurrentLine { get; private set; }

    /// <summary>Whether the current language is that of the scripts, whose lines need no translation.</summary>
    public static bool IsScriptLanguage =>
        LocalizationManager.currentLanguage.Equals(Language.OriginalID, StringComparison.OrdinalIgnoreCase);

    public string LocaleCode => SettingID.Language.GetValue("en-GB");

    public LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions) =>
        CurrentLine = Translate(lineId, substitutions);

    /// <summary>Returns a dialogue line that is being shown in the language that is current now.</summary>
    public static LocalizedLine UpdateLocalizedLine(LocalizedLine line) => Translate(line.Id, line.Substitutions);

    static LocalizedLine Translate(string lineId, IReadOnlyList<string> substitutions) =>
        new(lineId, GetText(lineId), substitutions, DialogueScripts.Project.GetTags(lineId));

    static string GetText(string lineId)
    {
        if (LocalizationManager.TryGetValue(lineId, out var variants)) return variants[0];

        string original = DialogueScripts.Project.GetText(lineId);
        if (IsScriptLanguage) return original;

        return LocalizationManager.IsFinished ? GetErrorText(lineId, original) : MarkUntranslated(original);
    }

    /// <summary>Returns an untranslated line with a red mark between its speaker and its text.</summary>
    static string GetErrorText(string lineId, string original)
    {
        string mark = $": <color=red><Missing Dialogue Line {lineId}></color>";
        return original.Contains(':') ? original.Replace(":", mark) + "\n" : $"{mark}\n{original}\n";
    }

    static string MarkUntranslated(string original)
    {
        string text = new LocalizedLine("", original, [], []).Text;
        return original[..^text.Length] + Language.MarkUntranslated(text);
    }
}
