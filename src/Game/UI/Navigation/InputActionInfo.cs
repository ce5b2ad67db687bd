namespace Game;

/// <summary>
/// How a focusable element responds to one button, such as submit or cancel: an on/off flag and a callback.
/// </summary>
public sealed class InputActionInfo(Action? onTriggered = null)
{
    public Action? onTriggered = onTriggered;

    /// <summary>Whether the element responds to the button at all.</summary>
    public bool Active { get; set; } = true;

    /// <summary>Runs the button's callback, unless the response is inactive.</summary>
    public void Invoke()
    {
        if (Active) onTriggered?.Invoke();
    }
}
