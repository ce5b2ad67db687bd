using System.Net;
using Xunit;

namespace Game.Tests;

public sealed class SheetTests : GameTest
{
    const string Sheet = "Key\ten\tNotes\tDE\r\n# Greetings\t\t\t\r\n Hello \tHello ;  Good\u202Fday\tloud\tMoin\r\n\r\nBye\tBye\tSee https://example.org\t#REF!\r\nline:0a1b2c3d\tI came; I saw.\r\n";

    public SheetTests()
    {
        foreach (string language in new[] { "en", "de" }) File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(PlayerFolder, language)).FullName, "talk.tsv"), "Old\tText\n");
    }

    sealed class Network(HttpStatusCode status) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new StringContent(Sheet) });
    }

    string Read(string language) => File.ReadAllText(Path.Combine(PlayerFolder, language, "talk.tsv"));

    [Fact]
    public async Task A_sheet_becomes_a_file_in_every_language_it_names()
    {
        Assert.Equal(3, await SheetImport.Run(PlayerFolder, "talk", "https://example.org/sheet", new Network(HttpStatusCode.OK)));
        Assert.Equal("# Greetings\nHello\tHello ; Good day\n\nBye\tBye\nline:0a1b2c3d\tI came; I saw.\n", Read("en"));
        Assert.Equal("# Greetings\nHello\tMoin\n\n", Read("de"));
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
    public async Task A_sheet_that_cannot_be_had_or_read_changes_nothing()
    {
        await Assert.ThrowsAsync<Engine.ContentError>(() => SheetImport.Run(PlayerFolder, "talk", "https://example.org/sheet", new Network(HttpStatusCode.NotFound)));
        await Assert.ThrowsAsync<Engine.ContentError>(() => SheetImport.Run(PlayerFolder, "talk", Path.Combine(PlayerFolder, "misspelled.tsv")));
        string file = Path.Combine(PlayerFolder, "page.html");
        File.WriteAllText(file, "<html>\nplease sign in\n");
        await Assert.ThrowsAsync<Engine.ContentError>(() => SheetImport.Run(PlayerFolder, "talk", file));
        Assert.Equal(("Old\tText\n", "Old\tText\n"), (Read("en"), Read("de")));
    }
}
