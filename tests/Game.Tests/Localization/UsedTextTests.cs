using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Checks that every enabled language has every text key that code or content uses, because none falls back to another.
/// </summary>
public partial class UsedTextTests : GameTest
{
    /// <summary>Matches literals that look like text keys. Names all in capitals are those of platforms.</summary>
    [GeneratedRegex(
        @"(?<!SetKeyword\(|cref=|OC_\w+ = )""((?![A-Z0-9_]+"")[A-Z]\w*?(?:_[\w-]+)+|\w+(?=""\.Localize))""")]
    static partial Regex KeyLikeLiterals { get; }

    [GeneratedRegex(@"Text\.Key\(""([^""]*)""")]
    static partial Regex KeyTexts { get; }

    [GeneratedRegex(@"^(word|words|title) .*""(.*)""(?!.*\bverbatim\b)", RegexOptions.Multiline)]
    static partial Regex Signs { get; }

    [Fact]
    public void All_languages_have_the_same_texts()
    {
        var keys = new List<(string, string)>();
        foreach (var language in LocalizationManager.Languages.Enabled)
        {
            SetLanguage(language.LanguageID);

            // Loading logs malformed lines and duplicate keys.
            Assert.Equal("", CaptureLog(() => LocalizationManager.Refresh().Wait()));
            keys.AddRange(
                from key in LocalizationManager.Keys
                where !key.StartsWith("line:", StringComparison.Ordinal)
                select (language.LanguageID, key));
        }

        AssertKeysExist(keys);
    }

    [Fact]
    public async Task Every_dialogue_line_is_translated_into_every_language()
    {
        await DialogueScripts.InitAsync();
        var project = DialogueScripts.Project;
        AssertNoFaults(() =>
            from node in project.NodeNames
            from id in project.GetLineIds(node)
            where !LineProvider.IsScriptLanguage && !LocalizationManager.HasKey(id)
            select $"lacks {id} ({node}): {project.GetText(id)}");
    }

    [Fact]
    public async Task Translations_keep_the_speakers_and_can_be_shown_on_signs()
    {
        await DialogueScripts.InitAsync();
        Assert.Equal("", string.Join('\n', TranslationCheck.FindMistakes()));
    }

    [Fact]
    public async Task Text_files_have_no_wrong_lines_tokens_and_tags()
    {
        await DialogueScripts.InitAsync();
        Assert.Equal("", string.Join('\n', TextFileCheck.FindMistakes().Select(static mistake => mistake.Message)));
    }

    [Fact]
    public void Every_text_in_the_code_exists_in_every_language() => AssertKeysExist(
        from project in (string[])["Framework", "Game"]
        from file in Directory.GetFiles(GetSourceFolder(project), "*.cs", SearchOption.AllDirectories)
        where !file.Split(Path.DirectorySeparatorChar).Contains("obj")
        let code = File.ReadAllText(file)
        from match in KeyLikeLiterals.Matches(code).Concat(KeyTexts.Matches(code))
        select (Path.GetFileName(file), match.Groups[1].Value));

    [Fact]
    public async Task Every_text_in_the_content_exists_in_every_language()
    {
        await CMSManager.BuildCMSTree();
        AssertKeysExist(UsedTexts.InAssets);
    }

    [Fact]
    public void Every_sign_in_the_models_exists_in_every_language_and_the_display_font_can_show_it()
    {
        var signs = (
            from file in ContentFiles.Read("models", "*.txt")
            from match in Signs.Matches(file.Text)
            select (File: file.Name, Verb: match.Groups[1].Value, Key: match.Groups[2].Value)).ToList();
        AssertKeysExist(signs.Select(static sign => (sign.File, sign.Key)));

        foreach (var language in LocalizationManager.Languages.Enabled)
        {
            SetLanguage(language.LanguageID);
            Assert.All(signs.Where(static sign => sign.Verb != "words"), static sign =>
                Assert.True(DisplayFont.Instance.HasAllGlyphs(sign.Key.Localize()), sign.Key));
            Assert.All(GenreUtility.All, static genre =>
                Assert.Equal(BookVerbs.TitlesPerGenre, Text.Key($"Spines_{genre}").GetColonSeparatedStrings().Length));
        }
    }

    [Fact]
    public async Task Every_text_with_a_composed_key_exists_in_every_language()
    {
        await CMSManager.BuildCMSTree();
        string[] barkTopics =
            [.. GameScenes.Places, .. Enum.GetNames<Weather>(), .. Enum.GetNames<Date.SeasonEnum>()];
        string[] placeNames = [.. LocationTemplate.All.Select(static place => place.name)];
        AssertKeysExist(
            from family in new (string Key, IEnumerable<string> Names)[]
            {
                ("*", Enum.GetNames<Date.SeasonEnum>()), ("*", Enum.GetNames<Date.WeekdayEnum>()),
                ("Genre_*", Enum.GetNames<Genre>()),
                ("Weather_*", Enum.GetNames<Weather>()), ("Weather_*_Forecast", Enum.GetNames<Weather>()),
                ("*_At", placeNames), ("*_Wants", placeNames), ("*_Busy", placeNames),
                ("Barks_Purchase_*", barkTopics), ("Barks_Failure_*", barkTopics),
                ("Sharing_*", Enum.GetNames<SharingState>().Except([nameof(SharingState.Off)])),
            }
            from name in family.Names
            select (family.Key, family.Key.Replace("*", name)));
    }

    [Fact]
    public async Task Every_choice_of_a_setting_has_a_name()
    {
        await CMSManager.BuildCMSTree();
        var settings = CMSManager.Get<SettingsManager>("settings").behaviors.Values.OfType<ISettingsEnumerator>();
        string[] Names() => [.. settings.SelectMany(static setting => setting.Names)];

        Assert.NotEmpty(Names());
        AssertNoFaults(() =>
            from name in Names()
            where name.StartsWith("<color=red>", StringComparison.Ordinal)
            select $"lacks {name}");
    }

    static void AssertKeysExist(IEnumerable<(string Place, string Key)> used)
    {
        var all = used.ToList();
        Assert.NotEmpty(all);
        AssertNoFaults(() =>
            from text in all
            where !LocalizationManager.HasKey(text.Key)
            select $"lacks {text.Key} ({text.Place})");
    }

    /// <summary>Runs a search for faults in every language, and fails with the full list of what was found.</summary>
    static void AssertNoFaults(Func<IEnumerable<string>> find)
    {
        var faults = new List<string>();
        foreach (var language in LocalizationManager.Languages.Enabled)
        {
            SetLanguage(language.LanguageID);
            faults.AddRange(find().Select(fault => $"{language.LanguageID} {fault}"));
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static string GetSourceFolder(string project, [CallerFilePath] string file = "") =>
        Path.Combine(Path.GetDirectoryName(file)!, "../../../src", project);
}
