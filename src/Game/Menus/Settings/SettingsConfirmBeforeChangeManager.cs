using Engine;
using Framework;

namespace Game;

/// <summary>Asks the player a question before settings change, and changes them only after a yes.</summary>
public sealed class SettingsConfirmBeforeChangeManager : SetupableBehaviour
{
    public required Label text;
    public Action? onStarted, onConfirmed, onCanceled, onClosed;

    Action? _onConfirmed;

    public static SettingsConfirmBeforeChangeManager? Instance { get; private set; }

    /// <summary>Opens the dialog.</summary>
    /// <param name="onConfirm">Makes the change. Called at most once.</param>
    public void RequestConfirmation(Action onConfirm, LocalizedString confirmMessage)
    {
        text.Text = confirmMessage;
        _onConfirmed = onConfirm;
        Object.Active = true;
        onStarted?.Invoke();
    }

    public void Confirm()
    {
        _onConfirmed?.Invoke();
        onConfirmed?.Invoke();
        Close();
    }

    public void Cancel()
    {
        onCanceled?.Invoke();
        Close();
    }

    /// <summary>Closes the dialog, if it is open, as a no does.</summary>
    public void TryCancel()
    {
        if (Object.Active) Cancel();
    }

    public void Close()
    {
        _onConfirmed = null;
        onClosed?.Invoke();
    }

    protected override void Setup() => Instance = this;

    protected override void Dispose()
    {
        if (Instance == this) Instance = null;
    }
}
