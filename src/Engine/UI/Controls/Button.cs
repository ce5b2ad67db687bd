namespace Engine;

/// <summary>A UI button: a control that runs an action when the player clicks or submits it.</summary>
public class Button(string name = "") : Control(name), ISubmitHandler
{
    public Action? OnSubmit { get; set; }

    protected virtual void Submit() => OnSubmit?.Invoke();

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable) Submit();
    }
}
