using Engine;
using Framework;

namespace Game;

/// <summary>
/// Compares the translations with the English texts and with the dialogue scripts: what is missing, and what is wrong
/// without anybody noticing it at once.
/// </summary>
public static class TranslationCheck
{
    /// <summary>
    /// Returns an error for each mistake in signs and in the speakers of dialogue lines, in all languages. A language
    /// that is not enabled yet may lack texts.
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
            foreach (string line in lines.Where(line => !IsText(line) || IsMissing(line))) yield return line;
        }

        var project = DialogueScripts.Project;
        foreach (string node in project.NodeNames)
        {
            string[] lines = [.. project.GetLineIds(node).Where(id => !texts.ContainsKey(id))];
            if (lines.Length > 0) yield return $"\n# {node}";
            foreach (string id in lines) yield return $"{id}\t{project.GetText(id)}";
        }

        static bool IsText(string line) => line.Contains('\t') && line[0] != '#';
        bool IsMissing(string line) => IsText(line) && !texts.ContainsKey(line.Split('\t')[0].Trim());
    }

    static IEnumerable<ContentError> FindMistakes(LocalizationInfo language)
    {
        var texts = Language.LoadTexts(language.LanguageID);
        return FindWrongSigns(language, texts).Concat(FindWrongSpeakers(language, texts));
    }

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

    static IEnumerable<ContentError> FindWrongSpeakers(LocalizationInfo language, Dictionary<string, string[]> texts)
    {
        var project = DialogueScripts.Project;
        foreach (string id in project.NodeNames.SelectMany(project.GetLineIds))
        {
            if (texts.GetValueOrDefault(id) is not [var text, ..]) continue;

            string speaker = GetSpeaker(project.GetText(id));
            string translated = GetSpeaker(text);
            if (speaker == translated) continue;

            string advice = speaker == ""
                ? $"nobody says this, so write ': ' before '{translated}: '"
                : $"begin it with '{speaker}: ', as in the script";
            yield return new($"'{id}' has another speaker: {advice}", FindPlace(language.LanguageID, id));
        }

        static string GetSpeaker(string line) => new LocalizedLine("", line, [], []).CharacterName;
    }

    /// <summary>Returns the file and line of a translation, such as "texts/de/places.tsv(12)".</summary>
    static string FindPlace(string languageID, string key)
    {
        string folder = Language.GetFolder(languageID);
        var places =
            from file in ContentFiles.ReadEdited(folder, "*.tsv")
            from line in file.Text.Split('\n').Index()
            where line.Item.Split('\t')[0].Trim() == key
            select $"{folder}/{file.Name}({line.Index + 1})";
        return places.First();
    }
}
