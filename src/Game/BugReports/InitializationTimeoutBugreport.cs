using Engine;
using Framework;

namespace Game;

/// <summary>
/// Reports a start that takes too long, with the run and the log. As such a report is sent without another question,
/// nothing is ever sent unless the player has agreed by the setting <see cref="SettingID.StartupReports"/>. Builds
/// without the flag <see cref="BuildOptions.InitializationTimeoutBugReport"/> never report a start.
/// </summary>
public static class InitializationTimeoutBugreport
{
    const string ConsentPreference = "StartupReportsAllowed";

    const int Priority = 3;

    static CancellationTokenSource? _cts;

    /// <summary>How long the start may take.</summary>
    public static float timeOutSeconds { get; set; } = 150;

    /// <summary>
    /// Whether the player agrees to the report. The answer is a preference, because a slow start may never get as far
    /// as the settings.
    /// </summary>
    public static bool IsAllowed
    {
        get => Preferences.Get(ConsentPreference, 0) == 1;
        set
        {
            if (value != IsAllowed) Preferences.Set(ConsentPreference, value ? 1 : 0);
        }
    }

    /// <summary>
    /// Waits for the start to complete, and reports it if it has not done so in time. Returns false, and does nothing,
    /// without the player's consent.
    /// </summary>
    public static bool Init()
    {
        if (!BuildOptions.InitializationTimeoutBugReport.IsActive() || !IsAllowed) return false;

        _cts?.Cancel();
        _cts = new();
        GameInitializerManaged.OnApplicationInitialized -= OnApplicationInitialized;
        GameInitializerManaged.OnApplicationInitialized += OnApplicationInitialized;
        _ = Wait(_cts);
        return true;
    }

    /// <summary>Ends the wait, because the start has completed.</summary>
    public static void OnApplicationInitialized()
    {
        GameInitializerManaged.OnApplicationInitialized -= OnApplicationInitialized;
        _cts?.Cancel();
        _cts = null;
    }

    static async Task Send(float seconds)
    {
        try
        {
            var task = CreateTaskRequest.CreateBugReport(
                $"[Long Load]{Device.OperatingSystem} | {Device.Model}",
                $"This task was created automatically after staying in initialization for {seconds}s.",
                contact: "");
            task.priority = Priority;
            var reply = await task.Send();
            if (!reply.success) return;

            if (GameSave.Instance is not null) await Attach(TaskAttachment.CreateGameSaveAttachment("GameSave"), reply);
            await Attach(TaskAttachment.CreateLogAttachment("Player"), reply);
        }
        catch (Exception error)
        {
            Console.WriteLine(error);
        }
    }

    static async Task Attach(TaskAttachment attachment, TaskReportReply task)
    {
        var reply = await attachment.AttachToTask(task);
        if (!reply.success) Log.Error(reply.error);
    }

    static async Task Wait(CancellationTokenSource source)
    {
        using (source)
        {
            // Throwing an exception would cost the main menu's first frame some milliseconds.
            await Task.Delay(TimeSpan.FromSeconds(timeOutSeconds), source.Token).ConfigureAwait(
                ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            if (source.IsCancellationRequested)
            {
                Log.Message(
                    "[InitializationTimeoutBugreport]Canceled wait for game initialization. Sending no bug report");
                return;
            }
        }

        if (_cts == source) _cts = null;
        Log.Message($"[InitializationTimeoutBugreport] Waited for {timeOutSeconds}. Sending bug report");
        await Send(timeOutSeconds);
    }
}
