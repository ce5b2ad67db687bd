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
    [GeneratedRegex(@"""([A-Z][A-Za-z0-9]*(?:_[\w-]+)+)""")] static partial Regex Keys { get; }
    [GeneratedRegex(@"(?:new \w*(?:Button|Label|Text|Title|Tab|Row)\(|Verb(?::| =) )""([A-Z][^""]*)""")] static partial Regex Labels { get; }

    [GeneratedRegex(@"^(word|words|title) .*""(\w+_\w+)""", RegexOptions.Multiline)] static partial Regex Prints { get; }

    [Fact]
    public void Every_text_in_the_code_is_written() => AssertWritten(
        from file in Directory.GetFiles(Path.Combine(Folder(), "../../../src/Game"), "*.cs", SearchOption.AllDirectories)
        where !file.Contains("/obj/", StringComparison.Ordinal)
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
            Speak(language.LanguageID);
            Assert.All(prints.Where(static print => print.Verb != "words"), static print => Assert.True(Lettering.Instance.Covers(print.Key.Localize()), print.Key));
            Assert.All(GenreUtility.All, static genre => Assert.Equal(BookVerbs.TitlesPerGenre, ((LocalizedString)$"Spines_{genre}").GetColonSeparatedStrings().Length));
        }
    }

    [Fact]
    public void Every_value_with_a_name_of_its_own_has_one() => AssertWritten(
        Enum.GetNames<Date.SeasonEnum>().Concat(Enum.GetNames<Date.WeekdayEnum>()).Concat(Enum.GetNames<Genre>().Select(static name => $"Genre_{name}"))
            .Select(static key => ("enumerations", key)));

    static void AssertWritten(IEnumerable<(string Place, string Key)> used)
    {
        var all = used.ToList();
        Assert.NotEmpty(all);
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            Speak(language.LanguageID);
            Assert.Empty(all.Where(static text => !LocalizationManager.HasKey(text.Key)).Select(text => $"{language.LanguageID} lacks {text.Key} ({text.Place})"));
        }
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
