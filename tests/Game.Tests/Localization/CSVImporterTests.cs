using System.Net;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how sheets from the web become rows.</summary>
public sealed class CSVImporterTests : GameTest
{
    /// <summary>Answers with a sheet for each path, and with an error page for any other.</summary>
    sealed class FakeNetwork : HttpMessageHandler
    {
        public List<string> Queries { get; } = [];

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken _)
        {
            Queries.Add(request.RequestUri!.Query);
            string? sheet = request.RequestUri.AbsolutePath switch
            {
                "/first" => "Name\t\tPrice\n#a comment\n #no comment\n\nPear",
                "/second" => "\t3\n",
                _ => null,
            };
            return Task.FromResult(new HttpResponseMessage(sheet is null ? HttpStatusCode.NotFound : HttpStatusCode.OK)
            {
                Content = new StringContent(sheet ?? "<html>"),
            });
        }
    }

    [Fact]
    public async Task Sheets_are_joined_as_rows_without_comments_empty_lines_and_error_pages()
    {
        var network = new FakeNetwork();
        string[] sources = ["https://sheets/first?gid=1", "https://sheets/missing", "https://sheets/second"];
        var importer = new CSVImporter(sources, network);
        await importer.ResolveOnline();

        Assert.Equal([["Name", "", "Price"], [" #no comment"], ["Pear", "3"]], importer.lines);
        Assert.Matches(@"^\?gid=1&foo=\d{3,4}$", network.Queries[0]);
        Assert.Matches(@"^\?foo=\d{3,4}$", network.Queries[2]);
    }
}
