namespace Framework;

/// <summary>
/// How a focusable element responds to one button, such as submit or cancel: an on/off flag and a callback.
/// </summary>
public sealed class InputActionInfo(Action? onTriggered = null)
{
    public Action? onTriggered = onTriggered;

    /// <summary>
    /// Whether a focusable UI element responds to this input button, such as submit or cancel, at all.
    /// </summary>
    public bool Active { get; set; } = true;

    /// <summary>
    /// Runs a focusable UI element's callback for an input button such as submit or cancel, unless the element's
    /// response to that button is switched off.
    /// </summary>
    public void Invoke()
    {
        if (Active) onTriggered?.Invoke();
    }
}
