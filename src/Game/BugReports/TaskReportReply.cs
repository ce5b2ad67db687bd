using System.Text.Json;

namespace Game;

/// <summary>The reasons for which a report does not arrive, as far as they differ for the player.</summary>
public enum ReportFailure
{
    None,

    /// <summary>This copy of the game has no address or key of a report service.</summary>
    NotSetUp,

    /// <summary>The address does not begin with "https://".</summary>
    NotSecure,

    /// <summary>This machine lacks what it needs to encrypt the report.</summary>
    NoEncryption,

    NoConnection,

    /// <summary>No encrypted connection to the right server: its certificate is invalid, for example.</summary>
    NotTrusted,

    TimeOut,

    /// <summary>The service answered with an error.</summary>
    Refused,

    /// <summary>The service answered with something else than its usual reply.</summary>
    NotUnderstood,
}

/// <summary>What the report service has answered, or why there is no answer.</summary>
public sealed class TaskReportReply
{
    /// <summary>The identifier of the new task.</summary>
    public string id = "null";

    public bool success;

    /// <summary>A technical description of the failure, for the log.</summary>
    public string error = "Network Error";

    /// <summary>Why the request has failed, or <see cref="ReportFailure.None"/>.</summary>
    public ReportFailure Failure { get; init; }

    public static TaskReportReply Failed(ReportFailure reason, string error) =>
        new() { Failure = reason, error = error };

    /// <summary>Reads the service's reply. Members that it lacks keep their defaults.</summary>
    public static TaskReportReply Parse(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            var root = document.RootElement;
            bool isSuccess = root.TryGetProperty("success", out var success) && success.GetBoolean();
            var reply = new TaskReportReply
            {
                success = isSuccess, Failure = isSuccess ? ReportFailure.None : ReportFailure.Refused,
            };
            reply.id = Read("id", reply.id);
            reply.error = Read("error", reply.error);
            return reply;

            string Read(string member, string fallback) =>
                root.TryGetProperty(member, out var value) && value.ValueKind is not JsonValueKind.Null
                    ? value.ToString()
                    : fallback;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return Failed(ReportFailure.NotUnderstood, $"The reply is not the expected JSON. {error.Message}");
        }
    }
}
