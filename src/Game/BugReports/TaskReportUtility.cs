using System.Net;
using Engine;
using Framework;

namespace Game;

/// <summary>Sends requests to the report service, and describes the player's machine for a report.</summary>
public static class TaskReportUtility
{
    const string NOT_INITIALIZED = "Not Initialized";
    const int MaxReplyBytes = 1 << 20;

    /// <summary>
    /// Creates the handler of a request. Redirects are not followed, as they could lead to a place that is not safe.
    /// Only tests replace it.
    /// </summary>
    public static Func<HttpMessageHandler> CreateHandler { get; set; } =
        static () => new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false };

    /// <summary>
    /// Posts content to the report service and returns its reply. Never throws: whatever goes wrong is described by the
    /// reply. Nothing is sent unless the service is set up and the address begins with "https://".
    /// </summary>
    /// <param name="headers">The headers to send after the access key, in this order.</param>
    public static async Task<TaskReportReply> SendRequestAsync(
        string url, HttpContent content, TimeSpan timeOut, params (string Name, string Value)[] headers)
    {
        if (ReportSettings.Problem is var problem and not ReportFailure.None)
            return TaskReportReply.Failed(problem, $"Reports cannot be sent: {problem}.");

        string key = ReportSettings.API_KEY;
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = content };
            if (request.RequestUri!.Scheme != Uri.UriSchemeHttps)
                return TaskReportReply.Failed(ReportFailure.NotSecure, "The address is not an HTTPS address.");

            request.Headers.TryAddWithoutValidation("Authorization", key);
            foreach (var (name, value) in headers) request.Headers.Add(name, value);

            // Loading the HTTP client would cost the main thread a long frame.
            var reply = await Task.Run(() => Send(request, timeOut));
            reply.error = reply.error.Replace(key, "[key]");        // a service may quote it when it refuses it
            return reply;
        }
        catch (FormatException error)
        {
            return TaskReportReply.Failed(ReportFailure.NotUnderstood, error.Message);
        }
    }

    /// <summary>Returns the lines of a report about the machine, the game's version and the languages.</summary>
    public static string GetHardwareDetails()
    {
        string inputs = InputPlayer.Instance is null
            ? NOT_INITIALIZED
            : string.Join(", ", Gamepad.Connected.Select(static gamepad => gamepad.Name));
        return $"*OS:* {Device.OperatingSystem}, {Device.Model} \n"
            + $"*GPU:* {Gpu.Vendor} {Gpu.Name} \n"
            + $"*Ram Size:* {Device.MemoryMegabytes}\n"
            + $"*VRam Size:* {Gpu.MemoryMegabytes} \n"
            + $"*Inputs:* {inputs} \n"
            + $"*Version:* {GameDefinition.Current.Version} Player\n"
            + $"*Language Setting:* In Game: {LocalizationManager.currentLanguage} Device: {Device.Language}";
    }

    /// <summary>Returns the line of a report that names the loaded scenes.</summary>
    public static string GetOpenScenes()
    {
        string[] scenes = [UIManager.UIIsReady ? SceneLoader.UI_SCENE : "", SceneLoader.CurrentGameSceneAddress];
        return $"*Scenes:* {string.Join(", ", scenes.Where(static scene => scene != ""))}";
    }

    static async Task<TaskReportReply> Send(HttpRequestMessage request, TimeSpan timeOut)
    {
        try
        {
            using var client = new HttpClient(CreateHandler());
            client.Timeout = timeOut;
            client.MaxResponseContentBufferSize = MaxReplyBytes;
            using var response = await client.SendAsync(request);
            if (!response.IsSuccessStatusCode)
                return TaskReportReply.Failed(ReportFailure.Refused, Describe(response.StatusCode));

            // JSON is UTF-8, whatever the reply calls it. The HTTP client would fail at a name that it does not know.
            using var reader = new StreamReader(await response.Content.ReadAsStreamAsync());
            return TaskReportReply.Parse(await reader.ReadToEndAsync());
        }
        catch (OperationCanceledException)
        {
            return TaskReportReply.Failed(ReportFailure.TimeOut, $"No reply within {timeOut.TotalSeconds} seconds.");
        }
        catch (HttpRequestException error)
        {
            return TaskReportReply.Failed(
                GetReason(error.HttpRequestError), $"{error.Message} {error.InnerException?.Message}");
        }
    }

    static string Describe(HttpStatusCode status) => $"The service answered with {(int)status} {status}.";

    static ReportFailure GetReason(HttpRequestError error) => error switch
    {
        HttpRequestError.SecureConnectionError => ReportFailure.NotTrusted,
        HttpRequestError.InvalidResponse or HttpRequestError.ConfigurationLimitExceeded => ReportFailure.NotUnderstood,
        _ => ReportFailure.NoConnection,
    };
}
