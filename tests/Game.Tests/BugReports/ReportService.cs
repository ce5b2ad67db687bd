namespace Game.Tests;

/// <summary>Tells the game of a service for bug reports, until it is disposed.</summary>
sealed class ReportService : IDisposable
{
    public const string Key = "0123456789abcdefGHIJKLMNOPQRSTUV";

    public ReportService(string url) => Configure(url, Key);

    public static void Configure(string? url, string? key)
    {
        Environment.SetEnvironmentVariable("WRENFOLD_REPORT_URL", url);
        Environment.SetEnvironmentVariable("WRENFOLD_REPORT_KEY", key);
    }

    public void Dispose() => Configure(null, null);
}
