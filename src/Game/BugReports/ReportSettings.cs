using System.Runtime.InteropServices;
using System.Text.Json;
using Engine;

namespace Game;

/// <summary>
/// Where bug reports go: the address of the report service and the key that it expects. The game holds neither. They
/// come from the environment variables "WRENFOLD_REPORT_URL" and "WRENFOLD_REPORT_KEY", or else from the file
/// "bug-reports.json" beside the game.
/// </summary>
public static class ReportSettings
{
    const string FileName = "bug-reports.json";
    const int MaxFileSize = 1 << 16;
    const int KeyLength = 32;

    /// <summary>The access key, which consists of 32 letters and digits. Must not be logged.</summary>
    public static string API_KEY => Read("WRENFOLD_REPORT_KEY", "key");

    /// <summary>Scheme and host of the report service.</summary>
    public static string REPORT_BASE_URL => Read("WRENFOLD_REPORT_URL", "url").TrimEnd('/');

    /// <summary>
    /// Tells whether this machine can encrypt. On Linux, .NET needs OpenSSL for that, and ends the game if it tries
    /// without. Only tests replace it.
    /// </summary>
    public static Func<bool> CanEncrypt { get; set; } = static () => !OperatingSystem.IsLinux() || CryptoNative_OpenSslAvailable();

    /// <summary>What keeps all reports from being sent, or <see cref="ReportFailure.None"/>.</summary>
    public static ReportFailure Problem
    {
        get
        {
            string key = API_KEY;
            bool isKeyValid = key.Length == KeyLength && key.All(char.IsAsciiLetterOrDigit);
            if (!Uri.TryCreate(REPORT_BASE_URL, UriKind.Absolute, out var url)) return ReportFailure.NotSetUp;
            if (url.Scheme != Uri.UriSchemeHttps) return ReportFailure.NotSecure;
            if (!isKeyValid) return ReportFailure.NotSetUp;
            return CanEncrypt() ? ReportFailure.None : ReportFailure.NoEncryption;
        }
    }

    [DllImport("libSystem.Security.Cryptography.Native.OpenSsl")]
    static extern bool CryptoNative_OpenSslAvailable();

    static string Read(string variable, string member) =>
        (Environment.GetEnvironmentVariable(variable) ?? ReadFile(member) ?? "").Trim();

    static string? ReadFile(string member)
    {
        try
        {
            string path = Path.Combine(AppContext.BaseDirectory, FileName);
            if (Disk.Current.Read(path, MaxFileSize) is not { } bytes) return null;

            using var json = JsonDocument.Parse(new MemoryStream(bytes));       // a stream may have a byte order mark
            return json.RootElement.GetProperty(member).GetString();
        }
        catch (Exception error) when (error is KeyNotFoundException || Disk.IsFileError(error))
        {
            Log.Warning($"[ReportSettings] {FileName}: {error.Message}");
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // The message of the parser could quote the key.
            Log.Warning($"[ReportSettings] {FileName} must be an object with the texts \"url\" and \"key\".");
        }
        return null;
    }
}
