using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Asks whether a change of a setting may stay, and undoes it when there is no answer in time. So a display mode that
/// shows nothing cannot lock the player out.
/// </summary>
public sealed class SettingConfirmationManager : SetupableBehaviour
{
    public int SecondsToConfirm = 10;
    public required Label timerOutput;

    /// <summary>The question. Its "$Countdown" is the number of seconds that are left.</summary>
    public LocalizedString confirmDialog = "Setting_ConfirmDialog";

    public Action? onStarted, onConfirmed, onCanceled, onClosed;

    Action? _undoAction;
    Coroutine? countdown;
    int _remainingSeconds;

    public static SettingConfirmationManager? Instance { get; private set; }

    /// <summary>Whether a change waits for its confirmation.</summary>
    public bool IsPending => _undoAction is not null;

    /// <summary>Opens the dialog and starts the countdown, for a change that has already been made.</summary>
    /// <param name="onUndo">Takes the change back. Called at most once.</param>
    public void RequestConfirmation(Action onUndo)
    {
        countdown?.Stop();
        _undoAction ??= onUndo;                 // of two changes that are both unconfirmed, neither stays
        Object.Active = true;
        countdown = StartCoroutine(CountDown());
    }

    /// <summary>Keeps the change.</summary>
    public void Confirm()
    {
        countdown?.Stop();
        onConfirmed?.Invoke();
        Close();
    }

    /// <summary>Undoes the change.</summary>
    public void Cancel()
    {
        _undoAction?.Invoke();
        countdown?.Stop();
        onCanceled?.Invoke();
        Close();
    }

    /// <summary>Undoes the change, if there is one that waits for its confirmation.</summary>
    public void TryCancel()
    {
        if (IsPending) Cancel();
    }

    public void Close()
    {
        _undoAction = null;
        onClosed?.Invoke();
    }

    protected override void Setup()
    {
        Instance = this;
        timerOutput.Text = confirmDialog.With("$Countdown", () => $"{_remainingSeconds}");
    }

    protected override void Dispose()
    {
        if (Instance == this) Instance = null;
    }

    IEnumerator CountDown()
    {
        onStarted?.Invoke();
        for (_remainingSeconds = SecondsToConfirm; _remainingSeconds > 0; _remainingSeconds--)
        {
            timerOutput.Refresh();
            yield return new RealSeconds(1);
        }

        Cancel();
    }
}
