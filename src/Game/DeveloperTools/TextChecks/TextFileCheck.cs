using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Finds the mistakes in the text files of all languages that nobody would notice at once: lines that are no texts, keys
/// that are written twice, and misspelled tokens, which the game would show as written.
/// </summary>
public static partial class TextFileCheck
{
    [GeneratedRegex(@"\$\w+|![A-Z]\w+")]
    static partial Regex Tokens { get; }

    /// <summary>Returns an error for each mistake, with its file and line.</summary>
    public static IEnumerable<ContentError> FindMistakes()
    {
        var original = Language.LoadTexts(Language.OriginalID, static _ => { });
        return LocalizationManager.Languages.availableLanguages.SelectMany(
            language => FindWrongLines(language.LanguageID).Concat(FindUnknownTokens(language.LanguageID, original)));
    }

    static List<ContentError> FindWrongLines(string languageID)
    {
        var errors = new List<ContentError>();
        Language.LoadTexts(languageID, errors.Add);
        return errors;
    }

    /// <summary>
    /// Returns an error for each token that neither the English text has nor every text may use, such as those of dates.
    /// </summary>
    static IEnumerable<ContentError> FindUnknownTokens(string languageID, Dictionary<string, string[]> original)
    {
        string folder = Language.GetFolder(languageID);
        string[] common =
        [
            .. Date.Today.ReplacementPairs.Select(static pair => pair.Key),
            .. GameDefinition.Current.TextReplacements.Select(static pair => pair.Key),
        ];
        return
            from file in ContentFiles.ReadEdited(folder, "*.tsv")
            from line in file.Text.Split('\n').Index()
            let key = line.Item.Split('\t')[0].Trim()
            where original.ContainsKey(key)
            let known = original[key].SelectMany(FindTokens).Concat(common)
            from token in FindTokens(line.Item).Except(known, StringComparer.OrdinalIgnoreCase)
            select new ContentError(
                $"the English text of '{key}' has no '{token}'{Spelling.Suggest(token, known)}",
                $"{folder}/{file.Name}({line.Index + 1})");
    }

    static IEnumerable<string> FindTokens(string text) => Tokens.Matches(text).Select(static match => match.Value);
}
