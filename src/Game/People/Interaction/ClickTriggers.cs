using Framework;

namespace Game;

/// <summary>A trigger that fires whenever the player clicks or submits one object of the scene.</summary>
public sealed class OnClickAction : TriggerCondition
{
    /// <summary>
    /// The name of the scene object, which needs a <see cref="SelectableObject"/>. It may appear at any time.
    /// </summary>
    [TappableName] public string objectName = "";

    /// <summary>The object itself, which code can set to use it instead of a name.</summary>
    public SelectableObject? selectableObject { get; internal set; }

    /// <summary>A control that code sets to use it instead of a selectable object.</summary>
    public NavigatableElement? navigatable { get; internal set; }

    public override string GetDescription() => "Condition_On_Action".Localize();

    protected override void InternalSetup()
    {
        if (navigatable is null) SelectableObject.onAnyClick += InvokeIfMeant;
        else navigatable.onSubmit.onTriggered += Invoke;
    }

    protected override void InternalDisposing()
    {
        navigatable?.onSubmit.onTriggered -= Invoke;
        SelectableObject.onAnyClick -= InvokeIfMeant;
    }

    void InvokeIfMeant(SelectableObject clicked)
    {
        bool isMeant = selectableObject is null ? clicked.Object.Name == objectName : clicked == selectableObject;
        if (isMeant) Invoke();
    }
}
