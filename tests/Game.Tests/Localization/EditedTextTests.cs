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
        Write("texts/en/a.tsv", "Monday\tMonday", "Tuesday\tTuesday", "Date_Format\t<b>$Weekday</b>", "Logo\ticons/star");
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
    [InlineData("Cardinal_Numbers\tnull;zwei",
        "texts/de/a.tsv(2): 'Cardinal_Numbers' has 2 entries, but 3 in English: write one for each number from 0 on")]
    public void A_mistake_in_a_translation_is_found(string translation, string message)
    {
        Write("texts/en/numbers.tsv", "Cardinal_Numbers\tzero;one;two");
        Write("texts/de/a.tsv", "# German", translation);
        Assert.Contains(
            TranslationCheck.FindMistakes(), found => found.Message.EndsWith(message, StringComparison.Ordinal));
    }

    [Fact]
    public async Task A_speaker_who_is_misspelled_in_the_script_is_not_missed_in_the_translations()
    {
        CMSManager.BuildCMSTree([new CharacterPortraitAtom { character = new() { CharacterName = "Ada" } }]);
        Write("dialogues/a.txt", "node A", $"Adda: Good morning. #{Greeting}");
        Write("texts/de/a.tsv", $"{Greeting}\tAda: Guten Morgen.");
        await DialogueScripts.ReloadAsync();
        Assert.DoesNotContain(
            TranslationCheck.FindMistakes(), static found => found.Message.Contains(Greeting, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Monday Montag", "expected a key, a tab and a text")]
    [InlineData("Monday\tMontag\nMonday\tMo", "Duplicate key Monday found: texts/de/a.tsv has it too", 3)]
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
    [InlineData("en", "$Version of $Boook", "there is no token '$Boook'")]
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
    [InlineData("\"Rings \"\"loud\"\", he said\"", "has the quotes of a spreadsheet program: remove them, and ha")]
    [InlineData("\"Rings", "has the quotes of a spreadsheet program: remove them, and ha")]     // the cell goes on below
    [InlineData("#NAME?", "is what a spreadsheet program makes of a text that it takes for a formula: write the text a")]
    [InlineData("sch?n", "has lost a letter: write it anew, and save the file with the encoding UTF-8")]
    [InlineData("&amp;", "is shown as it is written: use the character itself, and <br> for a line break")]
    [InlineData("\\n", "is shown as it is written: use the character itself, and <br> for a line break")]
    [InlineData("Localize($DogName)", "is shown as it is written: put the whole call into braces")]
    [InlineData("; he said", "is another variant of the text: for a real semicolon, write SEMICOLON")]
    [InlineData("<b loud", "is a tag without its '>'")]
    public void What_a_text_shows_by_mistake_is_found(string mark, string message)
    {
        Write("texts/en/bell.tsv", "# A bell", $"Bell\t{mark}");
        Assert.StartsWith(
            $"texts/en/bell.tsv(2): '{mark}' {message}", Assert.Single(TextFileCheck.FindInLines()).Message);
    }

    [Theory]
    [InlineData("<b>Loud", "the tag '<b>' has no end: write '</b>'")]
    [InlineData("icons/bel", "there is no picture 'icons/bel'")]
    [InlineData("The bell's cat", "'bell's' has the apostrophe of a typewriter: write ’")]
    [InlineData("\"Loud,\" he said", null)]
    [InlineData("“Loud?” (And/or late.)", null)]
    [InlineData("Loud;Louder SEMICOLON late", null)]
    [InlineData("icons/star", null)]
    public void A_text_is_only_found_wrong_if_it_is(string text, string? message)
    {
        Write("texts/en/bell.tsv", $"property_Ship's bell_Description\t{text}");
        var messages = TextFileCheck.FindInLines().Select(static mistake => mistake.Message);
        Assert.Equal(message is null ? [] : [$"texts/en/bell.tsv(1): {message}"], messages);
    }

    [Theory]
    [InlineData("Menu_Version\tVersion", "'Menu_Version' has '$Version' as well")]
    [InlineData("line:00000003\tAda: Es sind (0) Bücher.", "'line:00000003' has '{0}' as well")]
    public async Task A_translation_without_a_value_of_the_English_text_is_found(string translation, string message)
    {
        Write("texts/en/version.tsv", "Menu_Version\tVersion $Version");
        Write("dialogues/b.txt", "node B", "Ada: There are {1 + 1} books. #line:00000003");
        Write("texts/de/version.tsv", translation);
        await DialogueScripts.ReloadAsync();
        Assert.Equal($"texts/de/version.tsv(1): the English text of {message}",
            Assert.Single(TextFileCheck.FindMistakes()).Message);
    }

    [Fact]
    public void What_a_start_lists_when_something_else_stops_it_includes_texts_and_never_fails()
    {
        Write("texts/en/bell.tsv", "Bell\t#NAME?");
        Assert.StartsWith(
            "texts/en/bell.tsv(1): '#NAME?' is what", Assert.Single(GameDefinition.Current.FindMistakesInTexts()));

        File.WriteAllText(Path.Combine(ContentFiles.EditedFolder, "texts/en/bell.tsv"), "Bell\tschön", Encoding.Latin1);
        Assert.StartsWith(
            "texts/en/bell.tsv(1): a letter is lost here", Assert.Single(GameDefinition.Current.FindMistakesInTexts()));
    }

    [Fact]
    public async Task A_language_without_a_name_and_a_line_without_an_id_are_found()
    {
        Write("dialogues/b.txt", "node B", "Ada: Good night.");
        await DialogueScripts.ReloadAsync();
        string[] messages = [.. TranslationCheck.FindMistakes().Select(static mistake => mistake.Message)];
        Assert.Contains("dialogues/b.txt(2): this line has no id for its translations: run the game with "
            + "--add-line-ids, which adds it", messages);
        Assert.Contains("languages.json: languages.availableLanguages[1].LanguageName: "
            + "there is no text called 'Language_German' in the language 'en'", messages);
    }

    [Theory]
    [InlineData("Sign_Books\tBücher\u00A0!")]
    [InlineData("Cardinal_Numbers\tnull;eins;zwei")]
    [InlineData($"{Greeting}\tAda: Guten Morgen.")]
    [InlineData($"{Weather}\t: Wetter: Es regnet.")]
    public void A_right_translation_is_no_mistake(string translation)
    {
        Write("texts/en/numbers.tsv", "Cardinal_Numbers\tzero;one;two");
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
        Assert.Equal("<b>$Weekday</b>, icons/star", $"{"Date_Format".Localize()}, {"Logo".Localize()}");
        Assert.Equal("Ada: #Good morning.#, #It rains.#", $"{Say(Greeting)}, {Say(Weather)}");
        Assert.Equal(
            [
                "# ---- texts/en/a.tsv", "Tuesday\tTuesday", "Date_Format\t<b>$Weekday</b>", "Logo\ticons/star",
                "\n# A", $"{Greeting}\tAda: Good morning.", $"{Weather}\tIt rains.",
            ],
            TranslationCheck.ListMissing("fr"));
    }
}
