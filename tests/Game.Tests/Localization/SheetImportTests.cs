using System.Net;
using System.Text;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests importing a translators' spreadsheet into text files.</summary>
public sealed class SheetImportTests : GameTest
{
    const string Url = "https://example.org/sheet";
    const string Sheet =
        "Key\ten\tNotes\tDE\r\n" +
        "# Greetings\t\t\t\r\n" +
        " Hello \tHello ;  Good\u202Fday\tloud\tMoin\r\n" +
        "\r\n" +
        "Bye\tBye\tSee https://example.org\t#REF!\r\n" +
        "line:0a1b2c3d\tI came;\u2028I saw.\u2028\r\n";

    public SheetImportTests()
    {
        foreach (string language in new[] { "en", "de" })
        {
            var folder = Directory.CreateDirectory(Path.Combine(PlayerFolder, language));
            File.WriteAllText(Path.Combine(folder.FullName, "talk.tsv"), "Old\tText\n");
        }
    }

    /// <summary>Answers every HTTP request with the sample sheet and a given status.</summary>
    sealed class FakeNetwork(HttpStatusCode status) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken _) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new StringContent(Sheet) });
    }

    string Read(string language) => File.ReadAllText(Path.Combine(PlayerFolder, language, "talk.tsv"));

    [Fact]
    public async Task A_sheet_becomes_a_file_in_every_language_it_names()
    {
        var (imported, removed) = await SheetImport.Run(
            PlayerFolder, "talk", Url, new FakeNetwork(HttpStatusCode.OK));
        Assert.Equal((3, 2), (imported, removed));          // "Old" is gone in both languages
        Assert.Equal(
            "# Greetings\nHello\tHello;Good day\n\nBye\tBye\nline:0a1b2c3d\tI came;<br>I saw.\n", Read("en"));
        Assert.Equal("# Greetings\nHello\tMoin\n\n", Read("de"));
    }

    [Theory]
    [InlineData("""
        "Rings ""loud"", he said"
        """, """Rings "loud", he said""")]
    [InlineData("\"First,\nthen\"", "First,<br>then")]
    [InlineData("\"\"\"Hello.\"\"\"", "\"Hello.\"")]
    [InlineData("""
        "Hello," he said
        """, "\"Hello,\" he said")]
    [InlineData("\"Hello", "\"Hello")]
    public async Task A_cell_is_read_as_spreadsheet_programs_write_it(string cell, string text)
    {
        string file = Path.Combine(PlayerFolder, "sheet.tsv");
        File.WriteAllText(file, $"\"Key\"\ten\tde\r\nA\t{cell}\tA\r\nB\t{cell}\t\"B\"\r\n", Encoding.Unicode);
        Assert.Equal(2, (await SheetImport.Run(PlayerFolder, "talk", file)).Imported);
        Assert.Equal(($"A\t{text}\nB\t{text}\n", "A\tA\nB\tB\n"), (Read("en"), Read("de")));
    }

    [Fact]
    public async Task A_sheet_that_was_not_saved_as_Unicode_changes_nothing()
    {
        string file = Path.Combine(PlayerFolder, "sheet.tsv");
        File.WriteAllText(file, "Key\ten\tde\nSign\tBell\tLäutet schön\n", Encoding.Latin1);
        var error = await Assert.ThrowsAsync<ContentError>(() => SheetImport.Run(PlayerFolder, "talk", file));
        Assert.StartsWith($"{file}(2): a letter is lost here: save the file with the encoding UTF-8", error.Message);
        Assert.Equal(("Old\tText\n", "Old\tText\n"), (Read("en"), Read("de")));
    }

    [Fact]
    public async Task A_column_without_texts_leaves_its_file_alone()
    {
        string file = Path.Combine(PlayerFolder, "sheet.tsv");
        File.WriteAllText(file, "Key\ten\tde\nTitle_Moss\t《Moss》\t#REF!\n");
        await SheetImport.Run(PlayerFolder, "talk", file);
        Assert.Equal(("Title_Moss\tMoss\n", "Old\tText\n"), (Read("en"), Read("de")));
    }

    [Fact]
    public async Task Reloading_the_texts_shows_those_of_the_sheets_in_every_language()
    {
        string sheet = Path.Combine(PlayerFolder, "sheet.tsv"), lost = Path.Combine(PlayerFolder, "lost.tsv");
        File.WriteAllText(sheet, "Key\ten\tde\nMonday\tMoonday\tMohntag\nTuesday\tTwosday\t\n");

        LocalizationManager.Languages.sourceURLs = [lost, sheet];
        string log = CaptureLog(() => LocalizationManager.Refresh().Wait());
        string english = $"{"Monday".Localize()} {"Tuesday".Localize()} {"Friday".Localize()}";
        SetLanguage("de");
        string german = $"{"Monday".Localize()} {"Tuesday".Localize()} {"Friday".Localize()}";

        LocalizationManager.Languages.sourceURLs = [];
        await LocalizationManager.Refresh();
        Assert.Equal("Montag", "Monday".Localize());
        Assert.Equal(("Moonday Twosday Friday", "Mohntag Dienstag Freitag"), (english, german));
        Assert.Contains(lost, log);
        Assert.Contains("Added 2 and the last line was \"Tuesday\"", log);
    }

    [Fact]
    public async Task A_sheet_that_cannot_be_fetched_or_parsed_changes_nothing()
    {
        await Assert.ThrowsAsync<ContentError>(() =>
            SheetImport.Run(PlayerFolder, "talk", Url, new FakeNetwork(HttpStatusCode.NotFound)));
        await Assert.ThrowsAsync<ContentError>(() =>
            SheetImport.Run(PlayerFolder, "talk", Path.Combine(PlayerFolder, "misspelled.tsv")));

        string file = Path.Combine(PlayerFolder, "page.html");
        File.WriteAllText(file, "<html>\nplease sign in\n");
        await Assert.ThrowsAsync<ContentError>(() => SheetImport.Run(PlayerFolder, "talk", file));
        Assert.Equal(("Old\tText\n", "Old\tText\n"), (Read("en"), Read("de")));
    }
}
