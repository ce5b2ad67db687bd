using Engine;

namespace Framework;

/// <summary>
/// Reads tab-separated sheets from the web as rows of fields, for developer tools. Lines that begin with "#" are
/// comments. Fields are not quoted, so none holds a tab or a line break.
/// </summary>
/// <param name="sources">The addresses of the sheets, whose texts are joined in this order.</param>
/// <param name="httpHandler">Replaces the HTTP handler in tests.</param>
public sealed class CSVImporter(string[] sources, HttpMessageHandler? httpHandler = null)
{
    const char Separator = '\t';
    const int MaxDownloadBytes = 10_000_000;

    /// <summary>The rows that were read last. None before the first reading.</summary>
    public List<string[]> lines { get; private set; } = [];

    /// <summary>Reads all sheets again. One that cannot be downloaded is logged and left out.</summary>
    public async Task ResolveOnline()
    {
        string text = "";
        foreach (string source in sources) text += await DownloadWebText(source);

        string[] textLines = text.Split(Environment.NewLine.ToCharArray(), StringSplitOptions.RemoveEmptyEntries);
        lines = [.. textLines.Where(static line => line[0] != '#').Select(static line => line.Split(Separator))];
    }

    /// <summary>Returns the text at a web address, past any cache on the way, or null if there is none.</summary>
    public async Task<string?> DownloadWebText(string address)
    {
        try
        {
            bool ownsHandler = httpHandler is null;
            using var client = new HttpClient(httpHandler ?? new HttpClientHandler(), ownsHandler);
            client.MaxResponseContentBufferSize = MaxDownloadBytes;
            client.DefaultRequestHeaders.UserAgent.ParseAdd("Mozilla/5.0");
            return await client.GetStringAsync(WebTextClient.AvoidCaches(address));
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or UriFormatException)
        {
            Log.Error($"[CSVImporter] {address}: {error.Message}");
            return null;
        }
    }
}
