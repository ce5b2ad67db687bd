namespace Engine;

/// <summary>A checkbox or switch: a control that flips between on and off when clicked or submitted.</summary>
public class Toggle(string name = "") : ValueControl<bool>(name), ISubmitHandler
{
    public bool IsOn { get => Value; set => Value = value; }

    protected virtual void Submit() => IsOn = !IsOn;

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable) Submit();
    }
}
