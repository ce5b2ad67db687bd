using Engine;
using Framework;

namespace Game;

/// <summary>Goes one step back on the furnishing screen whenever the cancel button is pressed.</summary>
/// <param name="leave">Called when the screen is as it opened, so that the step leads out of it.</param>
public sealed class CustomizationBackButton(Action leave) : Component
{
    /// <summary>The condition under which a step back closes the view of the filters.</summary>
    public Conditional? shouldResetFilter;

    /// <summary>On while the view of the filters is open.</summary>
    public ScriptableToggle? filterToggle;

    /// <summary>The cards of the items, which fade in when the screen returns to its first filter.</summary>
    public DynamicGrid? dynamicGrid;

    bool wasBusy;

    static bool IsBusy => IDraggableSource.isDragging || InputFieldEditingExtension.IsCurrentlyEditingAnyInputField;

    /// <summary>Closes the view of the filters, or else returns to the screen's first filter, or else leaves.</summary>
    public void Do()
    {
        var screen = IDraggableSource.stockingManager;
        if (shouldResetFilter?.Evaluate() == true)
        {
            filterToggle?.SetState(false);
        }
        else if (screen.IsCurrentMaskDefault())
        {
            leave();
        }
        else
        {
            screen.ResetMask();
            dynamicGrid?.FadeIn();
        }
    }

    protected override void OnEnabled() =>
        InputPlayer.Instance![InputActionIds.UICancel].Subscribe(InputEventType.ButtonJustPressed, OnCancel);

    protected override void OnDisabled() =>
        InputPlayer.Instance![InputActionIds.UICancel].Unsubscribe(InputEventType.ButtonJustPressed, OnCancel);

    protected override void OnLateUpdate() => wasBusy = IsBusy;

    void OnCancel(InputEvent e)
    {
        if (!ModalStack.AcceptsInput(Object)) return;

        // The press that puts an item back, or ends the renaming of a layout, does nothing else.
        if (IDraggableSource.isDragging) IDraggableSource.currentSource!.StopDraggingThis();
        else if (!wasBusy && !IsBusy) Do();
    }
}
