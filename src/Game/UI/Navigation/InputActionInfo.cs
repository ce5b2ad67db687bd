namespace Game;

/// <summary>What one of the player's buttons does to the thing that has the focus.</summary>
public sealed class InputActionInfo(Action? onTriggered = null)
{
    /// <summary>While false, the button means nothing here.</summary>
    public bool Active { get; set; } = true;

    public Action? onTriggered = onTriggered;

    public void Invoke()
    {
        if (Active) onTriggered?.Invoke();
    }
}
