namespace Engine;

/// <summary>Yes or no: each time it is chosen it changes.</summary>
public class Toggle(string name = "") : ValueControl<bool>(name), ISubmitHandler
{
    public bool IsOn { get => Value; set => Value = value; }

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable) IsOn = !IsOn;
    }
}
