namespace Engine;

/// <summary>Does something when it is chosen.</summary>
public class Button(string name = "") : Control(name), ISubmitHandler
{
    public Action? OnSubmit { get; set; }

    protected virtual void Submit() => OnSubmit?.Invoke();

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable) Submit();
    }
}
