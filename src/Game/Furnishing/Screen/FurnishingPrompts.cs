using Engine;
using Framework;

namespace Game;

/// <summary>
/// The row of button prompts that says what the current device does with the item in hand, with the one that is pointed
/// at, or with a layout.
/// </summary>
sealed class FurnishingPrompts : Row
{
    readonly ActionPrompt submit = new(), putBack = new();
    State shown;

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
        var focus = ControllerManager.IsUsingPointer ? null : NavigatableBase.currentElement.Alive;
        var state = new State(
            ControllerManager.IsTouch, ControllerManager.IsUsingPointer, IDraggableSource.isDragging,
            selected is not null, selected is { IsPlaced: true }, focus?.Object is EquipableItemUISlot,
            focus is { Selected: true } ? focus.InteractionInfo?.SubmitVerb.Name : null);
        if (state == shown) return;

        shown = state;
        if (state is { HasItem: false, FocusedVerb: { } verb }) ShowForButton(verb);
        else ShowForItem(state);
    }

    void ShowForButton(string verb)
    {
        submit.Active = true;
        submit.Show("!UISubmit", verb);
        putBack.Active = true;
        putBack.Show("!UICancel", "Back");
    }

    void ShowForItem(State state)
    {
        submit.Active = state.HasItem;
        submit.Show(
            state.IsPointing ? "!LeftClick" : "!UISubmit",
            state is { IsDragging: true, IsOnCard: false } ? "Furnish_Place" : "Furnish_Pick_Up");

        putBack.Active = !state.IsTouch && (state.IsDragging || state.IsPlaced);
        putBack.Show(
            state.IsPointing ? "!RightClick" : state.IsDragging ? "!UICancel" : "!VariableInput", "Furnish_Put_Back");
    }

    /// <summary>All that the prompts depend on.</summary>
    /// <param name="IsOnCard">
    /// Whether the focus is on a card, whose item takes the place of the one in hand. A pointer has no focus.
    /// </param>
    /// <param name="FocusedVerb">The key of what the focused button does, if it has one.</param>
    readonly record struct State(
        bool IsTouch, bool IsPointing, bool IsDragging, bool HasItem, bool IsPlaced, bool IsOnCard,
        string? FocusedVerb);

    /// <summary>Checks once a frame whether the prompts still fit the device and the selected item.</summary>
    sealed class Updater(FurnishingPrompts prompts) : Component
    {
        protected override void OnLateUpdate() => prompts.Refresh();
    }
}
