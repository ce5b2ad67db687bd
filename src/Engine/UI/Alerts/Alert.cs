namespace Engine;

/// <summary>One to three buttons; without an action, a button only closes the question.</summary>
public readonly record struct AlertButton(string Label, Action? Action = null);

/// <summary>
/// A question that the player has to answer before anything else: it lies above everything and does not go away by itself.
/// Drawn with nothing but the engine, so it works before any content is there. Several wait for one another.
/// </summary>
public static class Alert
{
    const int MostButtons = 3;

    static readonly Queue<(string Title, string Text, AlertButton[] Buttons)> waiting = [];
    static Canvas? shown;

    /// <summary>Meanwhile keys and buttons drive no actions.</summary>
    public static bool IsOpen => shown is not null;

    public static void Show(string title, string text, params AlertButton[] buttons)
    {
        if (buttons.Length is 0 or > MostButtons) throw new ArgumentException($"an alert has one to {MostButtons} buttons", nameof(buttons));
        Log.Message($"[Alert] {title}: {text}");
        waiting.Enqueue((title, text, buttons));
        if (shown is null) ShowNext();
    }

    /// <summary>Ends with the number of the button that was pressed.</summary>
    public static Task<int> Ask(string title, string text, params string[] labels)
    {
        var answer = new TaskCompletionSource<int>();
        Show(title, text, [.. labels.Select((label, number) => new AlertButton(label, () => answer.SetResult(number)))]);
        return answer.Task;
    }

    static void ShowNext()
    {
        shown = null;
        if (!waiting.TryDequeue(out var next)) return;
        shown = World.Add(new Canvas("Alert") { Order = int.MaxValue, Children = [new AlertCard(next.Title, next.Text, next.Buttons, Close)] });
    }

    /// <summary>The action runs in the next frame, when the card is gone and another may be there.</summary>
    static async void Close(AlertButton pressed)
    {
        shown?.Destroy();
        ShowNext();
        await new Frames(1);
        pressed.Action?.Invoke();
    }
}
