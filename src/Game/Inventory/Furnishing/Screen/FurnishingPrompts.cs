using Engine;

namespace Game;

/// <summary>
/// The row of button prompts that says what the current device does with the item in hand, or with the one that is
/// pointed at.
/// </summary>
sealed class FurnishingPrompts : Row
{
    readonly ActionPrompt submit = new(), putBack = new();
    (RealControllerType Device, bool IsUsingPointer, EquipableItem? Dragged, EquipableItem? Selected, bool IsPlaced) shown;

    public FurnishingPrompts()
    {
        Spacing = 12;
        Align = Anchors.Centre;
        submit.Active = false;
        putBack.Active = false;
        Add(submit);
        Add(putBack);
        Add(new Updater(this));
    }

    void Refresh()
    {
        var selected = IDraggableSource.currentlySelectedItem;
        bool isPointing = ControllerManager.IsUsingPointer;
        var state = (ControllerManager.CurrentControllerType, isPointing,
            IDraggableSource.draggedItem, selected, selected is { IsPlaced: true });
        if (state == shown) return;

        shown = state;
        bool isDragging = IDraggableSource.isDragging;
        submit.Active = selected is not null;
        submit.Show(
            ControllerManager.IsTouch ? null : isPointing ? "!LeftClick" : "!UISubmit",
            isDragging ? "Furnish_Place" : "Furnish_Pick_Up");

        putBack.Active = !ControllerManager.IsTouch && (isDragging || selected is { IsPlaced: true });
        putBack.Show(
            isPointing ? "!RightClick" : isDragging ? "!UICancel" : "!VariableInput", "Furnish_Put_Back");
    }

    /// <summary>Checks once a frame whether the prompts still fit the device and the selected item.</summary>
    sealed class Updater(FurnishingPrompts prompts) : Component
    {
        protected override void OnLateUpdate() => prompts.Refresh();
    }
}
