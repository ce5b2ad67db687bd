using Engine;

namespace Game;

/// <summary>A trigger that fires whenever the player clicks or submits one object of the scene.</summary>
public sealed class OnClickAction : TriggerCondition
{
    /// <summary>The name of the scene object, which needs a <see cref="SelectableObject"/>.</summary>
    public string objectName = "";

    /// <summary>The object itself. Unless code sets it, it is looked up by name when the trigger is set up.</summary>
    public SelectableObject? selectableObject { get; set; }

    /// <summary>A control that code sets to use it instead of a selectable object.</summary>
    public NavigatableElement? navigatable { get; set; }

    public override string GetDescription() => "Condition_On_Action".Localize();

    protected override void InternalSetup()
    {
        if (navigatable is not null)
        {
            navigatable.onSubmit.onTriggered += Invoke;
            return;
        }

        selectableObject = selectableObject.Alive ?? World.Find(objectName)?.Get<SelectableObject>();
        selectableObject?.onClick += Invoke;
        if (selectableObject is null)
            Log.Warning($"{objectName} was not found or does not have a selectable object component");
    }

    protected override void InternalDisposing()
    {
        navigatable?.onSubmit.onTriggered -= Invoke;
        selectableObject?.onClick -= Invoke;
    }
}
