using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>A task for the report service, such as a bug report. It can be sent more than once.</summary>
public sealed partial class CreateTaskRequest
{
    public string name = "New Task Name 01";
    public string description = "Task Description";
    public int priority = 4;
    public List<string> tags = [];

    /// <summary>The address to which the task is posted.</summary>
    public string url = ReportSettings.REPORT_BASE_URL + "/Development/bugReport2.php";

    static readonly JsonSerializerOptions compactJson = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>How long <see cref="Send"/> waits for a reply.</summary>
    public static TimeSpan TimeOut { get; set; } = TimeSpan.FromSeconds(45);

    /// <summary>Called during a <see cref="Send"/> with the part that has been sent, from 0 to 1.</summary>
    public Action<float>? OnProgressChanged { get; set; }

    [GeneratedRegex(@"[#@]([\w-]+)")]
    static partial Regex TagPattern { get; }

    /// <summary>Creates a task with what the player wrote and what is known of the game and the machine.</summary>
    /// <param name="contact">How the player can be reached. May be empty.</param>
    public static CreateTaskRequest CreateBugReport(string title, string description, string contact) => new()
    {
        name = title,
        description = description
            + "\n\n\n"
            + (contact.Length > 0 ? $"Can be contacted at: *{contact}*\n\n" : "")
            + TaskReportUtility.GetOpenScenes()
            + "\n"
            + (DebugUIInitializer.DebugUIUnlocked ? "*Debug UI:* Enabled\n" : "")
            + TaskReportUtility.GetHardwareDetails()
            + "\n"
            + GameConfig.Instance.GetFormattedString(),
    };

    /// <summary>Posts the task. The reply says what went wrong, if anything did.</summary>
    public async Task<TaskReportReply> Send()
    {
        var body = new { name, description, priority, tags };
        var content = new UploadContent(JsonSerializer.SerializeToUtf8Bytes(body, compactJson));
        content.Headers.TryAddWithoutValidation("Content-Type", "application/json; charset=utf-8");
        var sending = TaskReportUtility.SendRequestAsync(
            url, content, TimeOut, ("Priority", priority.ToString(CultureInfo.InvariantCulture)));

        OnProgressChanged?.Invoke(0);
        while (!sending.IsCompleted)
        {
            await new Frames(1);
            OnProgressChanged?.Invoke(content.Progress);
        }
        OnProgressChanged?.Invoke(1);
        return await sending;
    }

    /// <summary>Adds a tag, unless it is empty or the task has it in any capitalization.</summary>
    public void AddTag(string? tag)
    {
        if (!string.IsNullOrEmpty(tag) && !tags.Contains(tag, StringComparer.OrdinalIgnoreCase)) tags.Add(tag);
    }

    /// <summary>Adds every tag that the description names, as in "the #shop-ui is empty".</summary>
    public void ResolveTagsFromDescription()
    {
        foreach (Match match in TagPattern.Matches(description)) AddTag(match.Groups[1].Value);
    }
}
