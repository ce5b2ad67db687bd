using Engine;
using Framework;

namespace Game;

/// <summary>
/// Compares the languages with each other, with the dialogue scripts, and with what content uses: what is missing, and
/// what is wrong without anybody noticing it at once.
/// </summary>
public static class TranslationCheck
{
    /// <summary>
    /// Returns an error for each missing text, and for each mistake in signs, in the speakers of dialogue lines and in
    /// lists of numbers, in all languages. One that is not enabled yet may lack texts.
    /// </summary>
    public static IEnumerable<ContentError> FindMistakes() =>
        LocalizationManager.Languages.availableLanguages.SelectMany(FindMistakes);

    /// <summary>
    /// Returns the texts and dialogue lines that a language lacks, as lines for its text files: the English text stands
    /// after each key, and the comments of the English files above it.
    /// </summary>
    public static IEnumerable<string> ListMissing(string languageID)
    {
        var texts = Language.LoadTexts(languageID);
        foreach (var (file, contents) in ContentFiles.ReadEdited(Language.GetFolder(Language.OriginalID), "*.tsv"))
        {
            string[] lines = contents.TrimEnd().Split('\n');
            if (!Array.Exists(lines, IsMissing)) continue;

            yield return $"# ---- {file}";
            foreach (string line in lines.Where(line => !Language.IsText(line) || IsMissing(line))) yield return line;
        }

        var project = DialogueScripts.Project;
        foreach (string node in project.NodeNames)
        {
            string[] lines = [.. project.GetLineIds(node).Where(id => !texts.ContainsKey(id))];
            if (lines.Length > 0) yield return $"\n# {node}";
            foreach (string id in lines) yield return $"{id}\t{project.GetText(id)}";
        }

        bool IsMissing(string line) => Language.IsText(line) && !texts.ContainsKey(Language.GetKey(line));
    }

    static IEnumerable<ContentError> FindMistakes(LocalizationInfo language)
    {
        var texts = Language.LoadTexts(language.LanguageID);
        return
        [
            .. language.enabled ? FindMissing(language.LanguageID, texts) : [],
            .. FindWrongSigns(language, texts),
            .. FindWrongSpeakers(language, texts),
            .. FindShiftedNumbers(language, texts),
        ];
    }

    /// <summary>
    /// Returns an error for each text that a language lacks, except on signs. English needs what content uses and what
    /// other languages have, and those need what is there in English.
    /// </summary>
    static IEnumerable<ContentError> FindMissing(string languageID, Dictionary<string, string[]> texts)
    {
        bool isOriginal = languageID == Language.OriginalID;
        IEnumerable<(string Place, string Key)> needed = isOriginal
            ? [.. UsedTexts.InAssets, .. FindTextsOfOthers()]
            : [.. FindTexts(Language.OriginalID), .. FindDialogueLines()];
        var signs = ModelLibrary.Recipes.Signs.Select(static sign => sign.Key).ToHashSet();
        return
            from text in needed.DistinctBy(static text => text.Key)
            where !texts.ContainsKey(text.Key) && !signs.Contains(text.Key)
            let hint = isOriginal ? Spelling.Suggest(text.Key, texts.Keys) : ""
            let problem = IsLineWithoutId(text.Key)
                ? "this line has no id for its translations: run the game with --add-line-ids, which adds it"
                : $"there is no text called '{text.Key}' in the language '{languageID}'{hint}"
            select new ContentError(problem, text.Place);
    }

    static bool IsLineWithoutId(string key) =>
        key.StartsWith("line:", StringComparison.Ordinal) && !LineIds.IsValid(key);

    static IEnumerable<(string Place, string Key)> FindTextsOfOthers() =>
        from language in LocalizationManager.Languages.availableLanguages
        where language.enabled && language.LanguageID != Language.OriginalID
        from text in FindTexts(language.LanguageID)
        where !text.Key.StartsWith("line:", StringComparison.Ordinal)
        select text;

    static IEnumerable<(string Place, string Key)> FindDialogueLines() =>
        DialogueScripts.Project.Lines.Select(static written => (written.Location, written.Line.Id));

    static IEnumerable<ContentError> FindWrongSigns(LocalizationInfo language, Dictionary<string, string[]> texts)
    {
        var signs = ModelLibrary.Recipes.Signs.DistinctBy(static sign => (sign.Key, sign.IsTitle));
        foreach (var (place, key, isTitle) in signs)
        {
            string id = language.LanguageID;
            if (texts.GetValueOrDefault(key) is not [var text, ..])
            {
                if (!language.enabled) continue;
                yield return place.Error($"there is no text called '{key}' in the language '{id}'");
            }
            else if (isTitle && FindUnknownLetters(text) is { Length: > 0 } letters)
            {
                yield return new($"'{key}' is on a sign, whose lettering lacks {letters}", FindPlace(id, key));
            }
        }
    }

    /// <summary>Returns the letters of a text that the display font would draw as boxes, with their codes.</summary>
    static string FindUnknownLetters(string text) => string.Join(
        ", ",
        RichText.GetPlainText(LocalizedString.RemoveTags(text))
            .Where(static letter => !DisplayFont.Instance.HasGlyph(letter))
            .Distinct()
            .Select(static letter => $"'{letter}' (U+{(int)letter:X4})"));

    /// <summary>
    /// Returns an error for each translated line that somebody else speaks, unless the script has the speaker misspelled.
    /// </summary>
    static IEnumerable<ContentError> FindWrongSpeakers(LocalizationInfo language, Dictionary<string, string[]> texts)
    {
        var project = DialogueScripts.Project;
        string[] speakers = [.. ContentCheck.Speakers];
        foreach (string id in project.NodeNames.SelectMany(project.GetLineIds))
        {
            if (texts.GetValueOrDefault(id) is not [var text, ..]) continue;

            string speaker = GetSpeaker(project.GetText(id));
            string translated = GetSpeaker(text);
            bool isOriginalWrong = speaker != "" && !speakers.Contains(speaker) && speakers.Contains(translated);
            if (speaker == translated || isOriginalWrong) continue;

            string advice = speaker == ""
                ? $"nobody says this, so write ': ' before '{translated}: '"
                : $"begin it with '{speaker}: ', as in the script";
            yield return new($"'{id}' has another speaker: {advice}", FindPlace(language.LanguageID, id));
        }

        static string GetSpeaker(string line) => new LocalizedLine("", line, [], []).CharacterName;
    }

    /// <summary>
    /// Returns an error for each list of written-out numbers that is not as long as the English one: after an entry that
    /// is missing, every number has the word of the next.
    /// </summary>
    static IEnumerable<ContentError> FindShiftedNumbers(LocalizationInfo language, Dictionary<string, string[]> texts)
    {
        var originals = Language.LoadTexts(Language.OriginalID);
        var numbers = language.enumeration;
        return
            from key in (string[])[numbers.fullTextCardinals.key, numbers.fullTextOrdinals.key]
            let count = texts.GetValueOrDefault(key)?.Length
            let expected = originals.GetValueOrDefault(key)?.Length
            where count is not null && expected is not null && count != expected
            select new ContentError(
                $"'{key}' has {count} entries, but {expected} in English: write one for each number from 0 on",
                FindPlace(language.LanguageID, key));
    }

    /// <summary>Returns the file and line of a translation, such as "texts/de/places.tsv(12)".</summary>
    static string FindPlace(string languageID, string key) =>
        FindTexts(languageID).First(text => text.Key == key).Place;

    /// <summary>Lists the keys in the text files of a language, each with its file and line.</summary>
    static IEnumerable<(string Place, string Key)> FindTexts(string languageID) =>
        from file in ContentFiles.ReadEdited(Language.GetFolder(languageID), "*.tsv")
        from line in file.Text.Split('\n').Index()
        where Language.IsText(line.Item)
        select ($"{file.Name}({line.Index + 1})", Language.GetKey(line.Item));
}
