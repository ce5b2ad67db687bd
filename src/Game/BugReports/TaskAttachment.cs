using System.Globalization;
using System.Text;
using Framework;

namespace Game;

/// <summary>A file that is added to a task of the report service.</summary>
public sealed class TaskAttachment
{
    const int ScreenshotQuality = 75;

    /// <summary>Whether the bytes are released after the file has been uploaded.</summary>
    public bool autoRelease = true;

    /// <summary>How long an upload may take.</summary>
    public static TimeSpan TimeOut { get; set; } = TimeSpan.FromMinutes(2);

    public byte[] Bytes { get; private set; } = [];

    /// <summary>The content type, such as "text/plain".</summary>
    public required string FileType { get; init; }

    public required string FileName { get; init; }

    /// <summary>Takes a picture of the screen at the end of the frame. Null if nothing is drawn.</summary>
    /// <param name="fileName">The name, to which the extension is added. By default the time.</param>
    public static async Task<TaskAttachment?> CreatePlayerScreenshotAttachment(string? fileName = null)
    {
        byte[] picture = await ScreenshotUtility.CreateScreenshot(ScreenshotQuality);
        return picture.Length == 0 ? null : Create(fileName, ".jpg", "image/jpg", picture);
    }

    /// <inheritdoc cref="CreateTextFileAttachment"/>
    /// <summary>Creates a file with the run as it is now.</summary>
    public static TaskAttachment CreateGameSaveAttachment(string? fileName = null) =>
        CreateTextFileAttachment(fileName, GameSave.Instance!.AsJson());

    /// <inheritdoc cref="CreateTextFileAttachment"/>
    /// <summary>Creates a file with the captured log.</summary>
    public static TaskAttachment CreateLogAttachment(string? fileName = null) =>
        CreateTextFileAttachment(fileName, LogReceiver.GetLog());

    /// <summary>Creates a text file.</summary>
    /// <param name="fileName">The name, to which the extension is added. By default the time.</param>
    public static TaskAttachment CreateTextFileAttachment(string? fileName, string content) =>
        Create(fileName, ".txt", "text/plain", Encoding.UTF8.GetBytes(content));

    /// <summary>Uploads the file to a task that has been created.</summary>
    /// <param name="task">The reply to the creation of the task.</param>
    public async Task<TaskReportReply> AttachToTask(TaskReportReply task)
    {
        var file = new ByteArrayContent(Bytes);
        file.Headers.ContentDisposition = new("form-data") { Name = "\"attachment\"", FileName = $"\"{FileName}\"" };
        file.Headers.ContentType = new(FileType);
        using var form = new MultipartFormDataContent { file };

        string url = ReportSettings.REPORT_BASE_URL + "/Development/taskAttachment.php";
        var reply = await TaskReportUtility.SendRequestAsync(url, form, TimeOut, ("TaskID", task.id));
        if (autoRelease) Release();
        return reply;
    }

    /// <summary>Drops the bytes of this object. Copies keep theirs.</summary>
    public void Release() => Bytes = [];

    /// <summary>Returns the same file, to be released on its own.</summary>
    public TaskAttachment Copy() => (TaskAttachment)MemberwiseClone();

    /// <summary>Returns the present time as the name of a file, such as "2026-03-21-09-30-00".</summary>
    public static string CreateName() => DateTime.Now.ToString("yyyy-MM-dd-HH-mm-ss", CultureInfo.InvariantCulture);

    static TaskAttachment Create(string? name, string extension, string type, byte[] bytes)
    {
        name ??= CreateName();
        bool hasExtension = name.EndsWith(extension, StringComparison.Ordinal);
        return new() { FileName = hasExtension ? name : name + extension, FileType = type, Bytes = bytes };
    }
}
