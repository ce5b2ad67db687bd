using Engine;
using Framework;

namespace Game;

/// <summary>
/// Sends what the player has written in the bug-report panel, with a picture of the game, the run and the log. What
/// could not be sent stays in the panel, and can be saved as a file.
/// </summary>
public sealed class SendPlayerReport : SetupableBehaviour
{
    const string ContactPreference = "PlayerBugReportContact";
    const int MinDescriptionLength = 6;
    const string TagOfReports = "Bug";

    public required TextField bugTitle, bugDescription, playerContact;

    /// <summary>How urgent the report is. The slider's highest value gives the task the priority 1.</summary>
    public Slider? slider;

    /// <summary>The picture that appears while the report is being sent.</summary>
    public Image? progressIndicator;

    /// <summary>What has the focus when the panel opens.</summary>
    public required NavigatableBase navigatable;

    /// <summary>Called when the report has arrived.</summary>
    public Action? onSuccess;

    /// <summary>Called with the reason when the report could not be sent.</summary>
    public Action<ReportFailure>? onFailed;

    readonly ScriptableToggle isBugReportPanelOpenClosed = CMSManager.Get<ScriptableToggle>("toggle_BugReport");
    readonly ScriptableToggle escapeMenu = CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu");

    readonly ScriptableToggle readyToggle = CMSManager.Get<ScriptableToggle>("toggle_IsReadyToSubmitReport");
    readonly ScriptableToggle sendingToggle = CMSManager.Get<ScriptableToggle>("toggle_IsSendingPlayerReport");

    TaskAttachment? _screenshot;

    /// <summary>Raised when the picture of the game has been taken, or released.</summary>
    public event Action? OnScreenshotChanged;

    /// <summary>The picture of the game as a JPEG. Empty if there is none.</summary>
    public byte[] Screenshot => _screenshot?.Bytes ?? [];

    /// <summary>Whether the title has more than blanks.</summary>
    public bool HasTitle => bugTitle.Value.Trim(' ').Length > 0;

    /// <summary>Whether the description is long enough for a report.</summary>
    public bool HasDescription => bugDescription.Value.Trim(' ').Length >= MinDescriptionLength;

    /// <summary>Whether there is enough text for a report.</summary>
    public bool isReadyToSubmitReport => HasTitle && HasDescription;

    public bool isSendingPlayerReport
    {
        get;
        private set
        {
            field = value;
            sendingToggle.SetState(value);
        }
    }

    /// <summary>Sends the report, unless one is being sent already.</summary>
    public void BeginSendingPlayerReport() => _ = Send();

    /// <inheritdoc cref="BeginSendingPlayerReport"/>
    public async Task Send()
    {
        if (isSendingPlayerReport) return;

        isSendingPlayerReport = true;
        var failure = ReportFailure.NotUnderstood;
        try
        {
            var task = CreateTask();
            var attachments = CreateAttachments();          // now, as the player may go on playing meanwhile
            failure = await Send(task, attachments);
        }
        catch (Exception error)
        {
            Log.Exception(this, error);
        }

        // Emptied only now, so that no failure costs the player their text.
        if (failure is ReportFailure.None) EmptyTexts();
        isSendingPlayerReport = false;
        if (failure is ReportFailure.None) onSuccess?.Invoke();
        else onFailed?.Invoke(failure);
        ScriptableEvent.TryInvoke("event_OnSentData");
    }

    /// <summary>
    /// Saves the report with everything that would be sent as an archive in the data folder, and returns its path. Null
    /// if the disk does not allow it.
    /// </summary>
    public async Task<string?> SaveAsFile()
    {
        var task = CreateTask();
        var attachments = CreateAttachments();
        try
        {
            return await Task.Run(() => ReportArchive.Write(task, attachments));
        }
        catch (Exception error) when (Disk.IsFileError(error))
        {
            Log.Warning($"[SendPlayerReport] {error.Message}");
            return null;
        }
    }

    /// <summary>Empties the title and the description. The contact stays for the next report.</summary>
    public void EmptyTexts()
    {
        bugTitle.Value = "";
        bugDescription.Value = "";
    }

    /// <summary>Takes the picture of the game. Call it in the last frame before the panel covers the game.</summary>
    public async void CreateScreenshot()
    {
        _screenshot = await TaskAttachment.CreatePlayerScreenshotAttachment();
        OnScreenshotChanged?.Invoke();
    }

    protected override void Setup()
    {
        isBugReportPanelOpenClosed.OnStateChanged += OnBugReportPanelStateChanged;
        bugTitle.OnChanged += OnTextChanged;
        bugDescription.OnChanged += OnTextChanged;
    }

    protected override void Dispose()
    {
        isBugReportPanelOpenClosed.OnStateChanged -= OnBugReportPanelStateChanged;
        bugTitle.OnChanged -= OnTextChanged;
        bugDescription.OnChanged -= OnTextChanged;
    }

    protected override void OnEnabled()
    {
        playerContact.SetValue(Preferences.Get(ContactPreference, ""), notify: false);
        TooltipManager.Instance?.HideCurrentToolTip();
        if (!SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)) escapeMenu.SetState(true);
        navigatable.SetSelected();
    }

    protected override void OnDisabled() => Preferences.Set(ContactPreference, playerContact.Value);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReleaseScreenshot();
    }

    static async Task<ReportFailure> Send(CreateTaskRequest task, List<TaskAttachment> attachments)
    {
        var reply = await task.Send();
        if (!reply.success)
        {
            Log.Error($"[SendPlayerReport] {reply.error}");
            return reply.Failure;
        }

        foreach (var attachment in attachments)
        {
            var attached = await attachment.AttachToTask(reply);
            if (!attached.success) Log.Error($"[SendPlayerReport] {attachment.FileName}: {attached.error}");
        }
        return ReportFailure.None;
    }

    CreateTaskRequest CreateTask()
    {
        var task = CreateTaskRequest.CreateBugReport(bugTitle.Value, bugDescription.Value, playerContact.Value);
        task.tags.Add(TagOfReports);
        if (slider is not null)
            task.priority = (int)MathF.Round(slider.Max) + 1 - (int)MathF.Round(slider.Value);
        task.OnProgressChanged = progress => progressIndicator?.Alpha = progress;
        return task;
    }

    List<TaskAttachment> CreateAttachments()
    {
        List<TaskAttachment> attachments = [];
        if (_screenshot is not null) attachments.Add(_screenshot.Copy());       // a closing panel releases its own
        if (GameSave.Instance is not null) attachments.Add(TaskAttachment.CreateGameSaveAttachment("GameSave"));
        attachments.Add(TaskAttachment.CreateLogAttachment("Player"));
        return attachments;
    }

    void OnTextChanged(string text) => readyToggle.SetState(isReadyToSubmitReport);

    void OnBugReportPanelStateChanged(bool isOpen)
    {
        if (!isOpen) ReleaseScreenshot();
    }

    void ReleaseScreenshot()
    {
        _screenshot?.Release();
        _screenshot = null;
        OnScreenshotChanged?.Invoke();
    }
}
