using System.Globalization;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Game.Tests;

/// <summary>
/// An HTTPS server on this machine with a certificate of its own. It keeps the bytes of every request, and gives the
/// answers that a test has prepared.
/// </summary>
sealed class SecureServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, port: 0);
    readonly X509Certificate2 certificate = CreateCertificate();
    readonly List<string> requests = [];

    public SecureServer()
    {
        listener.Start();
        _ = AcceptAll();
    }

    /// <summary>The requests that have arrived so far, with one character for each byte.</summary>
    public List<string> Requests
    {
        get
        {
            lock (requests) return [.. requests];
        }
    }

    /// <summary>Returns the full answer to a request. One that is null never comes.</summary>
    public Func<string?> Answer { get; set; } = static () => null;

    public string Url => $"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}";

    public static string CreateAnswer(string body, string status = "200 OK", string headers = "") =>
        $"HTTP/1.1 {status}\r\n{headers}Content-Length: {body.Length}\r\nConnection: close\r\n\r\n{body}";

    /// <summary>Lets one of the game's handlers trust this server, besides the usual certificates' rules.</summary>
    public SocketsHttpHandler AddTrust(SocketsHttpHandler handler)
    {
        handler.SslOptions.CertificateChainPolicy = new()
        {
            TrustMode = X509ChainTrustMode.CustomRootTrust, CustomTrustStore = { certificate },
            RevocationMode = X509RevocationMode.NoCheck,
        };
        return handler;
    }

    public void Dispose()
    {
        listener.Dispose();
        certificate.Dispose();
    }

    static X509Certificate2 CreateCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("localhost");
        request.CertificateExtensions.Add(names.Build());
        return request.CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
    }

    async Task AcceptAll()
    {
        try
        {
            while (true) _ = Serve(await listener.AcceptTcpClientAsync().ConfigureAwait(false));
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    async Task Serve(TcpClient client)
    {
        using var connection = client;
        await using var stream = new SslStream(client.GetStream());
        try
        {
            await stream.AuthenticateAsServerAsync(certificate).ConfigureAwait(false);
            string request = await ReadRequest(stream).ConfigureAwait(false);
            lock (requests) requests.Add(request);

            if (Answer() is { } answer) await stream.WriteAsync(Encoding.Latin1.GetBytes(answer)).ConfigureAwait(false);
            else await stream.ReadExactlyAsync(new byte[1]).ConfigureAwait(false);      // until the client gives up
        }
        catch (Exception error) when (error is IOException or System.Security.Authentication.AuthenticationException)
        {
            // The client does not trust the server, or has hung up.
        }
    }

    static async Task<string> ReadRequest(Stream stream)
    {
        const string Length = "Content-Length: ", End = "\r\n\r\n";
        var request = new StringBuilder();
        byte[] buffer = new byte[1 << 16];
        while (!IsComplete(request.ToString()))
        {
            int count = await stream.ReadAsync(buffer).ConfigureAwait(false);
            if (count == 0) throw new IOException("The request has no end.");
            request.Append(Encoding.Latin1.GetString(buffer, 0, count));
        }
        return request.ToString();

        static bool IsComplete(string text)
        {
            int end = text.IndexOf(End, StringComparison.Ordinal);
            if (end < 0) return false;

            string length = text.Split(Length).ElementAtOrDefault(1)?.Split('\r')[0] ?? "0";
            return text.Length >= end + End.Length + int.Parse(length, CultureInfo.InvariantCulture);
        }
    }
}
