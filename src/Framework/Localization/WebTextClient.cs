using Engine;

namespace Framework;

/// <summary>
/// Downloads texts by HTTPS, for translators' tools. Redirects are followed, but never to an address without HTTPS.
/// </summary>
/// <param name="httpHandler">Replaces the HTTP handler in tests.</param>
sealed class WebTextClient(HttpMessageHandler? httpHandler) : IDisposable
{
    const int MaxBytes = 10_000_000;

    readonly HttpClient client = new(httpHandler ?? new SocketsHttpHandler())
    {
        MaxResponseContentBufferSize = MaxBytes,
        DefaultRequestHeaders = { UserAgent = { new(GameDefinition.Current.Name, null) } },
    };

    /// <summary>Returns whether a text is an address from which this client can download.</summary>
    public static bool IsAddress(string text) => text.StartsWith("https://", StringComparison.Ordinal);

    /// <summary>
    /// Returns an address with a query parameter that differs each time, so that no cache on the way has an answer from
    /// before the last change. Not every cache heeds a header that asks for the latest one.
    /// </summary>
    public static Uri AvoidCaches(string address)
    {
        var url = new UriBuilder(address);
        string query = url.Query.TrimStart('?');
        url.Query = (query.Length > 0 ? query + "&" : "") + $"foo={Random.Shared.Next(100, 10_000)}";
        return url.Uri;
    }

    /// <summary>
    /// Returns the text at an address. Throws if the HTTP status is not a success, if the text is too large, empty or
    /// takes too long, if letters are lost in it, and if it is a web page, such as one that asks to sign in.
    /// </summary>
    public async Task<string> Download(string address)
    {
        using var response = await client.GetAsync(AvoidCaches(address));
        response.EnsureSuccessStatusCode();
        if (response.Content.Headers.ContentType?.MediaType == "text/html")
            throw new ContentError("there is a web page instead of a text");

        string text = await response.Content.ReadAsStringAsync();
        return string.IsNullOrWhiteSpace(text) ? throw new ContentError("the text is empty") : TextFile.Check(text);
    }

    public void Dispose() => client.Dispose();
}
