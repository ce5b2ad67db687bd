using Engine;

namespace Framework;

/// <summary>
/// Keeps the gamepad's focus on the control with this component until the player has submitted it, for something that
/// must be answered first.
/// </summary>
[AttachesTo(typeof(NavigatableBase))]
public sealed class ForceNavigatableSelected : Component, ISubmitHandler, IContentComponent
{
    bool isSubmitted;

    /// <summary>Keeps the focus on the control again, although it has been submitted.</summary>
    public void ResetSubmittedState() => isSubmitted = false;

    protected override void OnEnabled() => ResetSubmittedState();

    protected override void OnUpdate()
    {
        if (isSubmitted || !ControllerManager.IsGamePad) return;

        var element = Object.Get<NavigatableBase>()!;
        if (element == NavigatableBase.currentElement || !element.IsNavigatableInParent) return;

        element.SetSelected();
        Log.Message("[ForceNavigationSelected] Force updated navigation.");
    }

    void ISubmitHandler.OnSubmit() => isSubmitted = true;
}
