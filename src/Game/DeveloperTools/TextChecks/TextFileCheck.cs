using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Finds the mistakes in the texts and dialogue lines of all languages that nobody would notice at once: lines that are
/// no texts, keys that are written twice, and misspelled tokens and tags, which the game would show as written, and what
/// other programs have left.
/// </summary>
public static partial class TextFileCheck
{
    [GeneratedRegex(@"\$\w+|![A-Z]\w+")]
    static partial Regex Tokens { get; }

    /// <summary>What the game or, in a dialogue line, the script replaces with a value.</summary>
    [GeneratedRegex(@"\$\w+|\{\d+\}")]
    static partial Regex ValueTokens { get; }

    /// <summary>A token that fills a tag, which only a colour does.</summary>
    [GeneratedRegex(@"(?<==)\$\w+(?=>)")]
    static partial Regex ColourTokens { get; }

    /// <summary>
    /// Returns an error for each line of a text file that is wrong whatever else there is, with its file and line.
    /// </summary>
    public static IEnumerable<ContentError> FindInLines() =>
    [
        .. Languages.SelectMany(FindWrongLines),
        .. Languages.SelectMany(ListTexts).SelectMany(FindInText),
    ];

    /// <summary>Returns an error for each mistake, with its file and line.</summary>
    public static IEnumerable<ContentError> FindMistakes()
    {
        var originals = ListTexts(Language.OriginalID).Concat(DialogueLines).ToLookup(static text => text.Key);
        var translations = Languages.Where(static language => language != Language.OriginalID).SelectMany(ListTexts);
        var tokens = TextTokens.FindAll();
        return
        [
            .. FindInLines(),
            .. DialogueLines.SelectMany(FindInText),
            .. originals.SelectMany(static texts => texts).SelectMany(text => FindUnknownTokens(text, tokens)),
            .. translations.SelectMany(text => FindTokensOfOthers(text, originals[text.Key], tokens)),
            .. translations.SelectMany(text => FindMissingValues(text, originals[text.Key], tokens)),
        ];
    }

    static IEnumerable<string> Languages =>
        LocalizationManager.Languages.availableLanguages.Select(static language => language.LanguageID);

    static IEnumerable<WrittenText> DialogueLines => DialogueScripts.Project.Lines
        .Select(static written => new WrittenText(written.Location, written.Line.Id, written.Line.RawText));

    static IEnumerable<WrittenText> ListTexts(string languageID) =>
        from file in ContentFiles.ReadEdited(Language.GetFolder(languageID), "*.tsv")
        from line in file.Text.Split('\n').Index()
        where !line.Item.StartsWith('#')
        let parts = line.Item.Split('\t', 2)
        where parts.Length > 1
        select new WrittenText($"{file.Name}({line.Index + 1})", parts[0].Trim(), parts[1].Trim());

    static List<ContentError> FindWrongLines(string languageID)
    {
        var errors = new List<ContentError>();
        Language.LoadTexts(languageID, errors.Add);
        return errors;
    }

    static IEnumerable<ContentError> FindUnknownTokens(WrittenText text, HashSet<string> tokens) =>
        from token in text.Tokens
        where !tokens.Contains(token)
        select new ContentError($"there is no token '{token}'{Spelling.Suggest(token, tokens)}", text.Place);

    /// <summary>
    /// Returns an error for each token of a translation that neither the English text has nor every text may use. If the
    /// English text has it misspelled, that is no mistake of the translation.
    /// </summary>
    static IEnumerable<ContentError> FindTokensOfOthers(
        WrittenText translation, IEnumerable<WrittenText> originals, HashSet<string> tokens)
    {
        if (!originals.Any()) return [];

        string[] inOriginal = [.. originals.SelectMany(static text => text.Tokens)];
        string[] known = [.. inOriginal, .. TextTokens.Common];
        bool isOriginalWrong = !inOriginal.All(tokens.Contains);
        return
            from token in translation.Tokens.Except(known, StringComparer.OrdinalIgnoreCase)
            where !isOriginalWrong || !tokens.Contains(token)
            let hint = Spelling.Suggest(token, known)
            select new ContentError(
                $"the English text of '{translation.Key}' has no '{token}'{hint}", translation.Place);
    }

    /// <summary>
    /// Returns an error for each value that a translation leaves out, unless it has another one in its place, or the
    /// English text has it misspelled.
    /// </summary>
    static IEnumerable<ContentError> FindMissingValues(
        WrittenText translation, IEnumerable<WrittenText> originals, HashSet<string> tokens)
    {
        string[] values = [.. translation.Values], inOriginal = [.. originals.SelectMany(static text => text.Values)];
        var others = values.Except(inOriginal, StringComparer.OrdinalIgnoreCase);
        bool hasOthers = others.Any(static value => value[0] == '$');
        return hasOthers ? [] :
            from value in inOriginal.Except(values, StringComparer.OrdinalIgnoreCase)
            where value[0] == '{' || tokens.Contains(value)
            select new ContentError($"the English text of '{translation.Key}' has '{value}' as well", translation.Place);
    }

    static IEnumerable<ContentError> FindInText(WrittenText text) =>
        RichText.FindWrongTags(ColourTokens.Replace(text.Text, "#000000"))
            .Concat(StrayMarks.FindIn(text.Key, text.Text))
            .Select(problem => new ContentError(problem, text.Place));

    /// <summary>A text or a dialogue line with its file and line.</summary>
    sealed record WrittenText(string Place, string Key, string Text)
    {
        public IEnumerable<string> Tokens => TextFileCheck.Tokens.Matches(Text).Select(static match => match.Value);

        public IEnumerable<string> Values =>
            ValueTokens.Matches(ColourTokens.Replace(Text, "")).Select(static match => match.Value);
    }
}
