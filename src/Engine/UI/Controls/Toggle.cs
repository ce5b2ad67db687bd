namespace Engine;

/// <summary>Yes or no: each time it is chosen it changes.</summary>
public class Toggle(string name = "") : ValueControl<bool>(name), ISubmitHandler
{
    public bool IsOn { get => Value; set => Value = value; }

    protected virtual void Submit() => IsOn = !IsOn;

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable) Submit();
    }
}
