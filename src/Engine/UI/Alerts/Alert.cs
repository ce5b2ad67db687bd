namespace Engine;

/// <summary>A button of an alert dialog: its caption, and an optional action to run after the dialog closes.</summary>
/// <param name="IsPreselected">Whether the button is selected in place of the first one when the dialog opens.</param>
public readonly record struct AlertButton(Text Label, Action? Action = null, bool IsPreselected = false);

/// <summary>
/// Shows modal message boxes in front of everything else, one at a time, each until the player presses a button. Alerts
/// need no content, so they can report a failed start.
/// </summary>
public static class Alert
{
    const int MaxButtons = 3;

    static readonly Queue<(Text Title, Text Text, AlertButton[] Buttons)> queue = [];
    static Canvas? current;

    /// <summary>Whether an alert is on screen. All input actions are muted meanwhile.</summary>
    public static bool IsOpen => current is not null;

    /// <summary>
    /// Logs a message and shows it in an alert, after any earlier ones. Buttons beyond the third are left out. Without
    /// a button nothing is shown, as the player could not get past it.
    /// </summary>
    public static void Show(Text title, Text text, params AlertButton[] buttons)
    {
        if (buttons.Length == 0)
        {
            Log.Error("[Alert] At least one button is required.");
            return;
        }

        if (buttons.Length > MaxButtons)
        {
            Log.Warning($"[Alert] There is room for {MaxButtons} buttons. Extra buttons will be ignored.");
            buttons = buttons[..MaxButtons];
        }

        Log.Message($"[Alert] {title.Name}: {text.Name}");
        queue.Enqueue((title, text, buttons));
        if (current is null) ShowNext();
    }

    /// <summary>Shows an alert and completes with the zero-based index of the button that the player pressed.</summary>
    /// <param name="labels">The captions of the buttons, at least one.</param>
    public static Task<int> Ask(Text title, Text text, params Text[] labels) =>
        Ask(title, text, preselected: 0, labels);

    /// <inheritdoc cref="Ask(Text, Text, Text[])"/>
    /// <param name="preselected">The zero-based index of the button that Enter presses at first.</param>
    public static Task<int> Ask(Text title, Text text, int preselected, params Text[] labels)
    {
        if (labels.Length == 0) throw new ArgumentException("nobody could answer", nameof(labels));

        var answer = new TaskCompletionSource<int>();
        Show(title, text, [.. labels.Select(CreateButton)]);
        return answer.Task;

        AlertButton CreateButton(Text label, int index) =>
            new(label, () => answer.SetResult(index), IsPreselected: index == preselected);
    }

    static void ShowNext()
    {
        current = null;
        if (!queue.TryDequeue(out var next)) return;

        var card = new AlertCard(next.Title, next.Text, next.Buttons, Close);
        current = World.Add(new Canvas("Alert") { Order = int.MaxValue, Children = [card] });
    }

    /// <summary>
    /// Closes the alert dialog, shows the next queued one, and runs the pressed button's action a frame later.
    /// </summary>
    static async void Close(AlertButton pressed)
    {
        current?.Destroy();
        ShowNext();

        await new Frames(1);
        pressed.Action?.Invoke();
    }
}
