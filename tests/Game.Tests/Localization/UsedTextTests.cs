using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>No language falls back to another, so each must have every text that the code or any piece of content speaks of.</summary>
public partial class UsedTextTests : GameTest
{
    [GeneratedRegex(@"(?<!SetKeyword\()""([A-Z][A-Za-z0-9]*(?:_[\w-]+)+|\w+(?=""\.Localize))""")] static partial Regex Keys { get; }
    [GeneratedRegex(@"Text\.Key\(""([^""]*)""")] static partial Regex Labels { get; }
    [GeneratedRegex(@"^(word|words|title) .*""(.*)""(?!.*\bverbatim\b)", RegexOptions.Multiline)] static partial Regex Prints { get; }
    [GeneratedRegex(@"(?<=\$)\w+|(?<=!)[A-Z]\w+")] static partial Regex Tokens { get; }

    [Fact]
    public void All_languages_have_the_same_texts()
    {
        var keys = new List<(string, string)>();
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            SetLanguage(language.LanguageID);
            Assert.Equal("", CaptureLog(() => LocalizationManager.Refresh().Wait()));       // no line that cannot be read, no key twice
            keys.AddRange(from key in LocalizationManager.Keys where !key.StartsWith("line:", StringComparison.Ordinal) select (language.LanguageID, key));
        }
        AssertWritten(keys);
    }

    /// <summary>A misspelled one would be shown as it stands. Of a date, every language takes the parts it likes.</summary>
    [Fact]
    public void Translations_use_no_token_that_the_original_does_not_know()
    {
        var original = LocalizationManager.Keys.ToDictionary(static key => key, static key => TokensOf(key).ToList());
        string[] ofDates = [.. Date.Today.ReplacementPairs.Select(static pair => pair.Key[1..])];
        AssertNoFaults(() =>
            from text in original
            from token in TokensOf(text.Key).Except([.. text.Value, .. ofDates], StringComparer.OrdinalIgnoreCase)
            select $"has the unknown token {token} in {text.Key}");

        static IEnumerable<string> TokensOf(string key) => ((LocalizedString)key).GetColonSeparatedStrings().SelectMany(static text => Tokens.Matches(text)).Select(static match => match.Value);
    }

    [Fact]
    public void Every_text_in_the_code_is_written() => AssertWritten(
        from file in Directory.GetFiles(Path.Combine(Folder(), "../../../src/Game"), "*.cs", SearchOption.AllDirectories)
        where !file.Split(Path.DirectorySeparatorChar).Contains("obj")
        let code = File.ReadAllText(file)
        from match in Keys.Matches(code).Concat(Labels.Matches(code))
        select (Path.GetFileName(file), match.Groups[1].Value));

    [Fact]
    public async Task Every_text_in_the_content_is_written()
    {
        await CMSManager.BuildCMSTree();
        AssertWritten(CMSManager.AllAssets.SelectMany(static asset => TextsIn(asset, asset.name)));
    }

    [Fact]
    public void Every_text_in_the_world_is_written_and_signs_can_be_cut_out()
    {
        var prints = ContentFiles.Read("models", "*.txt").SelectMany(static file => Prints.Matches(file.Text).Select(match => (file.Name, Verb: match.Groups[1].Value, Key: match.Groups[2].Value))).ToList();
        AssertWritten(prints.Select(static print => (print.Name, print.Key)));
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            SetLanguage(language.LanguageID);
            Assert.All(prints.Where(static print => print.Verb != "words"), static print => Assert.True(DisplayFont.Instance.HasAllGlyphs(print.Key.Localize()), print.Key));
            Assert.All(GenreUtility.All, static genre => Assert.Equal(BookVerbs.TitlesPerGenre, ((LocalizedString)$"Spines_{genre}").GetColonSeparatedStrings().Length));
        }
    }

    [Fact]
    public void Every_text_whose_key_is_put_together_is_written() => AssertWritten(
        from family in new (string Key, IEnumerable<string> Names)[]
        {
            ("*", Enum.GetNames<Date.SeasonEnum>()), ("*", Enum.GetNames<Date.WeekdayEnum>()), ("Genre_*", Enum.GetNames<Genre>()),
            ("Weather_*", Enum.GetNames<Weather>()), ("Weather_*_Forecast", Enum.GetNames<Weather>()),
            ("location_*_Title", PlacesOnTheMap), ("location_*_Description", PlacesOnTheMap),
        }
        from name in family.Names
        select (family.Key, family.Key.Replace("*", name)));

    [Fact]
    public async Task Every_choice_of_a_setting_has_a_name()
    {
        await CMSManager.BuildCMSTree();
        string[] Names() => [.. CMSManager.Get<SettingsManager>("settings").behaviors.Values.OfType<ISettingsEnumerator>().SelectMany(static setting => setting.Names)];
        Assert.NotEmpty(Names());
        AssertNoFaults(() => from name in Names() where name.StartsWith("<color=red>", StringComparison.Ordinal) select $"lacks {name}");
    }

    static IEnumerable<string> PlacesOnTheMap => new MapUIManager().Children.OfType<PlaceButton>().Select(static place => place.Name);

    static void AssertWritten(IEnumerable<(string Place, string Key)> used)
    {
        var all = used.ToList();
        Assert.NotEmpty(all);
        AssertNoFaults(() => from text in all where !LocalizationManager.HasKey(text.Key) select $"lacks {text.Key} ({text.Place})");
    }

    /// <summary>Looks in every language, and names all it finds in full.</summary>
    static void AssertNoFaults(Func<IEnumerable<string>> find)
    {
        var faults = new List<string>();
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            SetLanguage(language.LanguageID);
            faults.AddRange(find().Select(fault => $"{language.LanguageID} {fault}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static IEnumerable<(string Place, string Key)> TextsIn(object value, string place) => value switch
    {
        LocalizedString text => text.IsKeyNullOrEmpty ? [] : [(place, text.key)],
        string => [],
        IDictionary pairs => TextsIn(pairs.Keys, place).Concat(TextsIn(pairs.Values, place)),
        IEnumerable items => items.Cast<object?>().Where(static item => item is not null and not Asset).SelectMany(item => TextsIn(item!, place)),
        _ when value.GetType().Assembly == typeof(GameSave).Assembly =>
            from field in value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            let part = field.GetValue(value)
            where part is not null and not Asset
            from text in TextsIn(part, $"{place}.{field.Name}")
            select text,
        _ => [],
    };

    static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
