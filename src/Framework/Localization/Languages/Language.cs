using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace Framework;

/// <summary>
/// One loaded language: its string table, culture and hyphenation patterns. Immutable; a language switch replaces the
/// whole object. <c>content/texts/README.md</c> describes the files.
/// </summary>
public sealed partial class Language(
    LocalizationInfo info,
    CultureInfo culture,
    Dictionary<string, string[]> texts,
    Hyphenation hyphenation)
{
    /// <summary>The id of the language in which the game is written, from which all others are translated.</summary>
    public const string OriginalID = "en";

    /// <summary>The empty language that is current until the first one has been loaded.</summary>
    public static readonly Language None = new(new(), CultureInfo.InvariantCulture, [], Hyphenation.None);

    public LocalizationInfo Info => info;
    public CultureInfo Culture => culture;
    public Hyphenation Hyphenation => hyphenation;

    /// <summary>The language's string table: the alternative wordings of each text by its key.</summary>
    public IReadOnlyDictionary<string, string[]> Texts => texts;

    /// <summary>Matches a text without words: a picture's address, or only tags, tokens and signs.</summary>
    [GeneratedRegex(@"^(?:[\w-]+(?:/[\w-]+)+|(?><[^>]*>|[$!]\w+|\P{L})*)$")]
    static partial Regex WithoutWords { get; }

    /// <summary>
    /// Loads a language from its content folder. What a language that is not enabled yet lacks, it shows in English,
    /// and marked. Safe to call on a worker thread.
    /// </summary>
    /// <param name="sheets">Translators' sheets whose texts take the place of those in the folder.</param>
    public static Language Load(LocalizationInfo info, TranslationSheet[] sheets)
    {
        string folder = GetFolder(info.LanguageID);
        var texts = LoadTexts(info.LanguageID);
        var newerFiles = sheets.Select(sheet => (sheet.Address, Lines: sheet.GetLines(info))).ToList();
        foreach (var (address, lines) in newerFiles)
        {
            if (lines.Length == 0) Log.Warning($"{address}: there are no texts in '{info.LanguageID}'");

            string[] entries = [.. lines.Where(static line => line.Contains('\t'))];
            string? lastKey = entries.LastOrDefault()?.Split('\t')[0];
            Log.Message($"Added {entries.Length} and the last line was \"{lastKey}\"");
        }
        foreach (var (key, variants) in ParseTexts(newerFiles, LogMistake)) texts[key] = variants;
        if (!info.enabled) AddOriginals(texts);
        if (texts.Count == 0) throw new ContentError("there are no texts", folder);

        var patterns = ContentFiles.ReadEdited(folder, "hyphenation.txt")
            .SelectMany(static file => HyphenationFile.Parse(file.Name, file.Text));
        var hyphenation = new Hyphenation(patterns, info.minCharactersToStartOfWord, info.minCharactersToEndOfWord);
        LocalizedFontAsset.Prepare(info.fonts, GetUniqueCharacters(texts));
        return new(info, info.GetCultureInfo(), texts, hyphenation);
    }

    /// <summary>
    /// Loads all text files of a language into one string table. Malformed lines and duplicate keys are skipped.
    /// </summary>
    /// <param name="report">Gets an error for each line that is skipped. By default it is logged.</param>
    public static Dictionary<string, string[]> LoadTexts(string languageID, Action<ContentError>? report = null)
    {
        var files = ContentFiles.ReadEdited(GetFolder(languageID), "*.tsv");
        return ParseTexts(files.Select(static file => (file.Name, file.Text.Split('\n'))), report ?? LogMistake);
    }

    /// <summary>Returns whether a line of a text file has a text, and is not a comment.</summary>
    public static bool IsText(string line) => line.Contains('\t') && line[0] != '#';

    /// <summary>Returns the key of a text from its line in a text file.</summary>
    public static string GetKey(string line) => line.Split('\t')[0].Trim();

    /// <summary>
    /// Marks an English text that stands in for a missing translation: "#Books#". Signs can show that too.
    /// </summary>
    public static string MarkUntranslated(string text) => WithoutWords.IsMatch(text) ? text : $"#{text}#";

    /// <summary>Returns the content folder with the texts of a language.</summary>
    public static string GetFolder(string languageID) => $"texts/{languageID}";

    static void AddOriginals(Dictionary<string, string[]> texts)
    {
        foreach (var (key, variants) in LoadTexts(OriginalID))
            texts.TryAdd(key, Array.ConvertAll(variants, MarkUntranslated));
    }

    /// <summary>Returns every character that occurs in a string table, in the order of first appearance.</summary>
    static string GetUniqueCharacters(Dictionary<string, string[]> texts)
    {
        bool[] isKnown = new bool[char.MaxValue + 1];
        var characters = new StringBuilder();
        foreach (string text in texts.Values.SelectMany(static variants => variants))
        {
            foreach (char character in text)
            {
                if (isKnown[character]) continue;

                isKnown[character] = true;
                characters.Append(character);
            }
        }
        return characters.ToString();
    }

    static void LogMistake(ContentError mistake) => Log.Warning(mistake.Message);

    /// <summary>Returns the alternative wordings of all texts in some files by their keys.</summary>
    static Dictionary<string, string[]> ParseTexts(
        IEnumerable<(string Name, string[] Lines)> files, Action<ContentError> report)
    {
        var texts = new Dictionary<string, string[]>();
        var origins = new Dictionary<string, string>();             // the file of each text
        foreach (var (file, lines) in files)
        {
            foreach (var (index, line) in lines.Index())
            {
                if (string.IsNullOrWhiteSpace(line) || line[0] == '#') continue;

                if (line.TrimEnd().Split('\t') is not [{ Length: > 0 } key, var text])
                    report(new("expected a key, a tab and a text", $"{file}({index + 1})"));
                else if (texts.TryAdd(key.Trim(), ParseVariants(key, text)))
                    origins[key.Trim()] = file;
                else
                    report(new($"Duplicate key {key} found: {origins[key.Trim()]} has it too", $"{file}({index + 1})"));
            }
        }
        return texts;
    }

    /// <summary>
    /// Splits a translated text into its alternative wordings at the semicolons. Dialogue lines are never split.
    /// </summary>
    static string[] ParseVariants(string key, string text)
    {
        if (text == "EMPTY") return [""];

        bool isDialogueLine = key.StartsWith("line:", StringComparison.Ordinal);
        string[] variants = isDialogueLine ? [text] : text.Split(';', StringSplitOptions.RemoveEmptyEntries);
        return Array.ConvertAll(variants, static variant => variant.Replace("SEMICOLON", ";").Trim());
    }
}
