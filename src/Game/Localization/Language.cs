using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// Everything a language says, read from the files of its folder. It never changes: a switch puts another one in its place.
/// A text file has a key and a text a line with a tab between them; the README beside the files tells translators the rest.
/// </summary>
sealed class Language
{
    public static readonly Language None = new(new(), CultureInfo.InvariantCulture, [], Hyphenation.None);

    readonly Dictionary<string, string[]> texts;

    Language(LocalizationInfo info, CultureInfo culture, Dictionary<string, string[]> texts, Hyphenation hyphenation) =>
        (Info, Culture, this.texts, Hyphenation) = (info, culture, texts, hyphenation);

    public LocalizationInfo Info { get; }
    public CultureInfo Culture { get; }
    public Hyphenation Hyphenation { get; }
    public IReadOnlyDictionary<string, string[]> Texts => texts;

    /// <summary>Touches nothing but files, so it may run beside the game.</summary>
    public static Language Load(LocalizationInfo info)
    {
        string folder = $"texts/{info.LanguageID}";
        var texts = LoadTexts(folder);
        var patterns = ContentFiles.Read(folder, "hyphenation.txt").SelectMany(file => HyphenationFile.Parse($"{folder}/{file.Name}", file.Text));
        return new(info, info.GetCultureInfo(), texts, new(patterns, info.minCharactersToStartOfWord, info.minCharactersToEndOfWord));
    }

    public static Dictionary<string, string[]> LoadTexts(string folder)
    {
        var texts = new Dictionary<string, string[]>();
        foreach (var (file, lines) in ContentFiles.Read(folder, "*.tsv")) AddTexts(texts, $"{folder}/{file}", lines.Split('\n'));
        return texts.Count > 0 ? texts : throw new ContentError("there are no texts", folder);
    }

    static void AddTexts(Dictionary<string, string[]> texts, string file, string[] lines)
    {
        int number = 0;
        foreach (string line in lines)
        {
            number++;
            if (string.IsNullOrWhiteSpace(line) || line[0] == '#') continue;
            if (line.TrimEnd().Split('\t') is not [{ Length: > 0 } key, var text]) Log.Warning($"{file}({number}): not a key, a tab and a text");
            else if (!texts.TryAdd(key.Trim(), VariantsOf(key, text))) Log.Warning($"{file}({number}): Duplicate key {key} found");
        }
    }

    /// <summary>Semicolons part variants, except in what characters say: there every line is one text.</summary>
    static string[] VariantsOf(string key, string text)
    {
        if (text == "EMPTY") return [""];
        string[] variants = key.StartsWith("line:", StringComparison.Ordinal) ? [text] : text.Split(';', StringSplitOptions.RemoveEmptyEntries);
        return Array.ConvertAll(variants, static variant => variant.Replace("SEMICOLON", ";").Trim());
    }
}
