using System.IO.Enumeration;
using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Reads every file of the content folder in full, also those that the game opens later or never: pictures, other
/// languages, and files in the wrong place or with the wrong ending.
/// </summary>
public static partial class FileCheck
{
    const string Hyphenation = "hyphenation.txt", ButtonPictures = "pictures/kit/button-";

    // What the game reads in each folder and its subfolders. A language has a folder of its own in "texts".
    static readonly Dictionary<string, string[]> patterns = new()
    {
        ["assets"] = ["*.json"],
        ["clips"] = ["*.txt"],
        ["dialogues"] = ["*.txt"],
        ["input"] = ["actions.json"],
        ["models"] = ["*.txt"],
        ["pictures"] = ["*.svg"],
        ["saves"] = ["*.json"],
        ["shaders"] = ["*.frag"],
        ["sounds"] = ["*.txt"],
        ["tables"] = ["moods.txt"],
        ["texts"] = ["languages.json"],
    };

    static readonly string[] patternsOfLanguage = ["*.tsv", Hyphenation];

    /// <summary>Matches what is no content: pages for writers, hidden files, and what programs leave.</summary>
    [GeneratedRegex(@"(^|/)(\.|~\$|#|Thumbs\.db$|desktop\.ini$)|(~|\.(md|swp|bak|tmp))$", RegexOptions.IgnoreCase)]
    static partial Regex Bystanders { get; }

    /// <summary>
    /// The start-up step that reports the mistakes. A player's game looks for none, as the tests have done that.
    /// </summary>
    public static async Task Run()
    {
        if (!ContentMistakes.AreTolerated) return;

        var mistakes = await Task.Run(static () => FindMistakes(ContentFiles.EditedFolder));
        ContentMistakes.Report(mistakes.Select(static mistake => mistake.Message));
    }

    /// <summary>Returns an error for each file that is damaged, and for each that nothing reads.</summary>
    /// <param name="content">The full path of the content folder.</param>
    public static IReadOnlyCollection<ContentError> FindMistakes(string content) =>
    [
        .. Directory.GetFiles(content, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Where(static file => !Bystanders.IsMatch(file))
            .Order(StringComparer.Ordinal)
            .AsParallel().AsOrdered()
            .Select(file => FindMistake(content, file))
            .OfType<ContentError>(),
    ];

    static ContentError? FindMistake(string content, string file)
    {
        try
        {
            RequireReader(file);
            string text = TextFile.Read(Path.Combine(content, file), file);
            if (Path.GetExtension(file) == ".svg") SvgFile.Check(file, text);
            if (file.StartsWith(ButtonPictures, StringComparison.Ordinal)) RequireAllStates(content, file);
            if (Path.GetFileName(file) == Hyphenation) _ = HyphenationFile.Parse(file, text).Count();
            return null;
        }
        catch (ContentError error)
        {
            return error;
        }
    }

    /// <summary>Throws if a button has a picture, but none for another of its states, such as under the mouse.</summary>
    static void RequireAllStates(string content, string file)
    {
        string picture = Path.ChangeExtension(file, null);
        var suffixes = Enum.GetValues<ControlState>().Except([ControlState.Normal]).Select(CardButton.GetPictureSuffix);
        if (suffixes.Any(suffix => picture.EndsWith(suffix, StringComparison.Ordinal))) return;

        string[] missing =
        [
            .. suffixes.Select(suffix => $"{picture}{suffix}.svg")
                .Where(state => !File.Exists(Path.Combine(content, state))),
        ];
        if (missing.Length == 0) return;

        string advice = $"add {string.Join(" and ", missing)}";
        throw new ContentError($"other states of this button have no picture: {advice}", file);
    }

    /// <summary>Throws if nothing reads a file, and says what the game would read in its place.</summary>
    static void RequireReader(string file)
    {
        string[] path = file.Split('/');
        if (path.Length == 1 || !patterns.TryGetValue(path[0], out string[]? expected))
        {
            string folders = string.Join(", ", patterns.Keys);
            throw new ContentError($"nothing reads this file, because its folder is none of {folders}", file);
        }

        if (path is ["texts", var language, _, ..])
        {
            var languages = LocalizationManager.Languages.availableLanguages;
            if (!languages.Any(known => known.LanguageID == language))
                throw new ContentError($"nothing reads this file: languages.json has no LanguageID '{language}'", file);

            expected = patternsOfLanguage;
        }

        if (!expected.Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, path[^1], ignoreCase: false)))
        {
            string folder = string.Join('/', path[..^1]), wanted = string.Join(" and ", expected);
            throw new ContentError($"nothing reads this file: in '{folder}' the game looks for {wanted}", file);
        }
    }
}
