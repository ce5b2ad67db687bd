using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using Framework;
using Xunit;
using static Game.Tests.SecureServer;

namespace Game.Tests;

/// <summary>Tests sheets whose cells name documents, which a real HTTPS server on this machine holds.</summary>
public sealed class SheetDocumentTests : GameTest
{
    readonly SecureServer server = new();
    readonly Dictionary<string, string> answers = [];

    public SheetDocumentTests()
    {
        Directory.CreateDirectory(Path.Combine(PlayerFolder, "en"));
        File.WriteAllText(Path.Combine(PlayerFolder, "en", "talk.tsv"), "Old\tText\n");
        server.Answer = () => answers[server.Requests[^1].Split(' ', '?')[1]];
    }

    string ImportedTexts => File.ReadAllText(Path.Combine(PlayerFolder, "en", "talk.tsv"));

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    /// <summary>Writes a sheet that names documents of the server by their paths, such as "@/about".</summary>
    string WriteSheet(params string[] lines)
    {
        string file = Path.Combine(PlayerFolder, "sheet.tsv");
        File.WriteAllText(file, $"Key\ten\tNotes\n{string.Join('\n', lines).Replace("@", server.Url)}\n");
        return file;
    }

    Task Import(string sheet) =>
        SheetImport.Run(PlayerFolder, "talk", sheet, server.AddTrust(new SocketsHttpHandler()));

    [Fact]
    public async Task A_document_takes_the_place_of_its_address_on_one_line()
    {
        answers["/about"] = CreateAnswer("# A wagon \r\nFull of books\tand tea\n\n");
        answers["/line"] = CreateAnswer("I came.\r\nI\tsaw.\n");
        answers["/moved"] = CreateAnswer("", "302 Found", $"Location: {server.Url}/title\r\n");
        answers["/title"] = CreateAnswer(Encoding.Latin1.GetString("《Moss》"u8));
        await Import(WriteSheet(
            "About\t@/about\t@/notes", "About_Again\t@/about", "line:0a1b2c3d\t@/line", "Title_Moss\t@/moved",
            "Visit\tSee @/about", "# Later\t@/later"));

        Assert.Equal(
            "About\t# A wagon;Full of books;and tea\nAbout_Again\t# A wagon;Full of books;and tea\n"
            + $"line:0a1b2c3d\tI came.<br>I saw.\nTitle_Moss\tMoss\nVisit\tSee {server.Url}/about\n# Later\n",
            ImportedTexts);
        Assert.Equal(4, server.Requests.Count);
        Assert.Matches(@"^GET /about\?foo=\d{3,4} ", server.Requests[0]);         // past every cache
    }

    [Theory]
    [InlineData("404 Not Found", "", "Sorry", "404")]
    [InlineData("200 OK", "Content-Type: text/html; charset=utf-8\r\n", "Please sign in", "web page")]
    [InlineData("200 OK", "", " \r\n", "empty")]
    [InlineData("200 OK", "Content-Length: 10000001\r\n", null, "10000000")]
    public async Task A_document_that_cannot_be_read_changes_no_text_and_its_cell_is_named(
        string status, string headers, string? body, string problem)
    {
        answers["/about"] = body is null ? $"HTTP/1.1 {status}\r\n{headers}\r\n" : CreateAnswer(body, status, headers);
        string sheet = WriteSheet("Hello\tHello", "About\t@/about");

        var error = await Assert.ThrowsAsync<ContentError>(() => Import(sheet));

        Assert.StartsWith($"{sheet}: About, en: {server.Url}/about: ", error.Message, StringComparison.Ordinal);
        Assert.Contains(problem, error.Message, StringComparison.Ordinal);
        Assert.Equal("Old\tText\n", ImportedTexts);
    }

    [Fact]
    public async Task A_redirect_to_a_place_without_https_is_not_followed()
    {
        using var insecure = new TcpListener(IPAddress.Loopback, port: 0);
        insecure.Start();
        string address = $"http://localhost:{((IPEndPoint)insecure.LocalEndpoint).Port}/about";
        answers["/about"] = CreateAnswer("", "302 Found", $"Location: {address}\r\n");

        await Assert.ThrowsAsync<ContentError>(() => Import(WriteSheet("About\t@/about")));

        Assert.False(insecure.Pending());
        Assert.Equal("Old\tText\n", ImportedTexts);
    }

    // The running game does not trust the server, so that it logs every attempt.
    [Fact]
    public void Documents_are_read_when_a_developer_reloads_the_texts_and_not_for_a_player()
    {
        LocalizationManager.Languages.sourceURLs = [WriteSheet("Monday\t@/monday")];
        string played = CaptureLog(static () =>
        {
            SetLanguage("de");
            SetLanguage("en");
        });
        string reloaded = CaptureLog(static () => LocalizationManager.Refresh().Wait());
        LocalizationManager.Languages.sourceURLs = [];

        Assert.DoesNotContain(server.Url, played);
        Assert.Contains($"Monday, en: {server.Url}/monday: ", reloaded);
        Assert.Equal("Monday", "Monday".Localize());
    }
}
