using System.Text;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests what writers and translators meet while the game runs: edited files, mistakes in them, and a language that has
/// only just begun.
/// </summary>
public class EditedTextTests : GameTest
{
    const string Greeting = "line:00000001", Weather = "line:00000002";

    public EditedTextTests()
    {
        ModelLibrary.LoadAsync().Wait();                // needs the shipped texts
        ContentFiles.EditedFolder = Path.Combine(PlayerFolder, "edited");
        Write("texts/en/a.tsv", "Monday\tMonday", "Tuesday\tTuesday", "Date_Format\t<b>$Weekday</b>", "Logo\ticons/a");
        Write("dialogues/a.txt", "node A", $"Ada: Good morning. #{Greeting}", $": It rains. #{Weather}");
        LocalizationManager.Refresh().Wait();
    }

    public override void Dispose()
    {
        base.Dispose();
        LocalizationManager.Refresh().Wait();           // as shipped, for the tests that follow
        GC.SuppressFinalize(this);
    }

    static string Say(string lineId) => new LineProvider().GetLocalizedLine(lineId, []).RawText;

    static void Write(string file, params string[] lines)
    {
        string path = Path.Combine(ContentFiles.EditedFolder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines);
    }

    [Fact]
    public async Task Reloading_shows_edited_texts_and_dialogues()
    {
        Write("texts/en/a.tsv", "Monday\tMoonday");
        Write("dialogues/a.txt", "node A", $"Ada: Good evening. #{Greeting}");
        await LocalizationManager.Refresh();
        Assert.Equal(("Moonday", "Ada: Good evening."), ("Monday".Localize(), Say(Greeting)));
    }

    [Fact]
    public void A_mistake_in_an_edited_dialogue_is_shown_and_the_old_dialogues_stay()
    {
        Write("texts/en/a.tsv", "Monday\tMoonday");
        Write("dialogues/a.txt", "node A", "AddMony 3", $"Ada: Good evening. #{Greeting}");
        string log = CaptureLog(() => LocalizationManager.Refresh().Wait());

        Assert.Contains("a.txt(2): there is no command 'AddMony': did you mean", log);
        Assert.Equal(("Moonday", "Ada: Good morning."), ("Monday".Localize(), Say(Greeting)));
    }

    [Theory]
    [InlineData("texts/de/b.tsv")]
    [InlineData("dialogues/b.txt")]
    public void A_file_that_was_not_saved_as_Unicode_is_refused(string file)
    {
        Write(file, "# German");
        File.AppendAllText(Path.Combine(ContentFiles.EditedFolder, file), "# schön\n", Encoding.Latin1);
        string log = CaptureLog(static () => LocalizationManager.Refresh().Wait());
        Assert.Contains($"{file}(2): a letter is lost here: save the file with the encoding UTF-8", log);
    }

    [Theory]
    [InlineData("Sign_Books\tЖ", "texts/de/a.tsv(2): 'Sign_Books' is on a sign, whose lettering lacks 'Ж' (U+0416)")]
    [InlineData("Sign_Tickets\tKarten", "there is no text called 'Sign_Books' in the language 'de'")]
    [InlineData($"{Greeting}\tGuten Morgen.",
        $"texts/de/a.tsv(2): '{Greeting}' has another speaker: begin it with 'Ada: ', as in the script")]
    [InlineData($"{Greeting}\tPim: Guten Morgen.",
        $"texts/de/a.tsv(2): '{Greeting}' has another speaker: begin it with 'Ada: ', as in the script")]
    [InlineData($"{Weather}\tWetter: Es regnet.",
        $"texts/de/a.tsv(2): '{Weather}' has another speaker: nobody says this, so write ': ' before 'Wetter: '")]
    [InlineData("Monday\tMontag", "texts/en/a.tsv(2): there is no text called 'Tuesday' in the language 'de'")]
    [InlineData("Monday\tMontag", $"a.txt(2): there is no text called '{Greeting}' in the language 'de'")]
    [InlineData("Mondey\tMontag",
        "texts/de/a.tsv(2): there is no text called 'Mondey' in the language 'en': did you mean 'Monday'?")]
    public void A_mistake_in_a_translation_is_found(string translation, string message)
    {
        Write("texts/de/a.tsv", "# German", translation);
        Assert.Contains(
            TranslationCheck.FindMistakes(), found => found.Message.EndsWith(message, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Monday Montag", "expected a key, a tab and a text")]
    [InlineData("Monday\tMontag\nMonday\tMo", "Duplicate key Monday found", 3)]
    [InlineData("Date_Format\t$Wekday, $day. $DogName",
        "the English text of 'Date_Format' has no '$Wekday': did you mean '$Weekday'?")]
    public void A_line_of_a_text_file_that_would_not_be_shown_as_meant_is_found(
        string text, string message, int line = 2)
    {
        Write("texts/de/a.tsv", "# German", text);
        Assert.Equal(
            [$"texts/de/a.tsv({line}): {message}"],
            TextFileCheck.FindMistakes().Select(static mistake => mistake.Message));
    }

    /// <summary>Every language is checked by itself, so that a mistake in English does not spoil its translations.</summary>
    [Theory]
    [InlineData("en", "Version $Versoin", "there is no token '$Versoin': did you mean '$Version'?")]
    [InlineData("en", "Press !UISubmitt for $Version", "there is no token '!UISubmitt': did you mean '!UISubmit'?")]
    [InlineData("en", "<colour=red>$Version</colour>",
        "there is no tag '<colour=red>': did you mean 'color'?", "there is no tag '</colour>': did you mean 'color'?")]
    [InlineData("en", "<color=redd>$Version</color>", "the tag '<color=redd>' has a wrong value")]
    [InlineData("en", "<color=$CrimeColor>$Version</color><br><size=80%>", null)]
    [InlineData("de", "<bold>$Version",
        "there is no tag '<bold>': there are b, u, sup, color, size, indent, br, sprite, verbatim")]
    [InlineData("de", "$Versoin", "the English text of 'Menu_Version' has no '$Versoin': did you mean '$Version'?")]
    public void A_token_or_tag_that_would_be_shown_as_written_is_found_where_it_stands(
        string language, string text, params string[]? messages)
    {
        Write("texts/en/version.tsv", "Menu_Version\tVersion $Version");
        Write("texts/de/version.tsv", "Menu_Version\tVersion $Version");
        Write($"texts/{language}/version.tsv", $"Menu_Version\t{text}");
        Assert.Equal(
            (messages ?? []).Select(message => $"texts/{language}/version.tsv(1): {message}"),
            TextFileCheck.FindMistakes().Select(static mistake => mistake.Message));
    }

    [Theory]
    [InlineData("Sign_Books\tBücher\u00A0!")]
    [InlineData($"{Greeting}\tAda: Guten Morgen.")]
    [InlineData($"{Weather}\t: Wetter: Es regnet.")]
    public void A_right_translation_is_no_mistake(string translation)
    {
        Write("texts/de/a.tsv", translation);
        Assert.DoesNotContain(TranslationCheck.FindMistakes(), static mistake => mistake.Message.Contains("texts/de"));
    }

    [Fact]
    public void A_text_that_only_an_asset_names_is_found()
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", """
            [ { "kind": "VisitorArchetype", "name": "archetype_A", "archetypeName": "Monday" },
              { "kind": "VisitorArchetype", "name": "archetype_B", "archetypeName": "Mondy" } ]
            """)]);
        CMSManager.BuildCMSTree(loader.Assets.Values);
        Assert.Equal(
            [
                "a.json: archetype_B.archetypeName: "
                + "there is no text called 'Mondy' in the language 'en': did you mean 'Monday'?",
            ],
            TranslationCheck.FindMistakes().Select(static mistake => mistake.Message)
                .Where(static message => message.StartsWith("a.json", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_language_that_has_only_begun_shows_the_rest_in_English_and_marked()
    {
        Write("texts/fr/first.tsv", "Monday\tLundi");
        var catalogue = LocalizationManager.Languages;
        var languages = catalogue.availableLanguages;
        catalogue.availableLanguages = [.. languages, new() { LanguageID = "fr", cultureInfoID = "fr" }];
        LocalizationManager.EnableDebugMode();
        SetLanguage("fr");
        catalogue.availableLanguages = languages;

        Assert.Equal("Lundi, #Tuesday#", $"{"Monday".Localize()}, {"Tuesday".Localize()}");
        Assert.Equal("<b>$Weekday</b>, icons/a", $"{"Date_Format".Localize()}, {"Logo".Localize()}");
        Assert.Equal("Ada: #Good morning.#, #It rains.#", $"{Say(Greeting)}, {Say(Weather)}");
        Assert.Equal(
            [
                "# ---- a.tsv", "Tuesday\tTuesday", "Date_Format\t<b>$Weekday</b>", "Logo\ticons/a",
                "\n# A", $"{Greeting}\tAda: Good morning.", $"{Weather}\tIt rains.",
            ],
            TranslationCheck.ListMissing("fr"));
    }
}
