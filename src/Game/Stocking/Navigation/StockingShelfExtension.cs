using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Extra gamepad input for a shelf while it has the focus. The second stick moves the shelf cursor with a fast
/// auto-repeat, and changing the genre while submit is held repaints the book under the cursor.
/// </summary>
public sealed class StockingShelfExtension(Shelf shelf, NavigationBehaviourExecuter moveExecuter) : Component
{
    NavigatableElement element = null!;

    bool HasFocus => element.Selected && element.IsNavigatableInParent && ModalStack.AcceptsInput(Object);
    bool IsStocking => shelf.bookshelf is { Interactable: true };

    protected override void OnCreated() => element = Object.Get<NavigatableElement>()!;
    protected override void OnEnabled() => StockingScreen.OnGenreChanged += RepaintIfSubmitHeld;
    protected override void OnDisabled() => StockingScreen.OnGenreChanged -= RepaintIfSubmitHeld;

    protected override void OnLateUpdate()
    {
        if (!element.Selected || element.JustSelected || !HasFocus) return;

        // The cursor is elsewhere if it was cleared, or if the shelf got the focus while the pointer was in use.
        // While the player advises, only a press of a direction brings it back.
        bool isCursorElsewhere = BookInShelf.CurrentBookInShelf?.shelf != shelf && shelf.BooksSetup;
        if (isCursorElsewhere && IsStocking) element.selectBehaviour?.GetNextNavigatable(new(element));

        if (!IsRepeating(ShelfMovementAxis) && !IsRepeating(ShelfMovementAxisVert)) return;

        moveExecuter.Execute(InputPlayer.Instance!.Axis2D(ShelfMovementAxis, ShelfMovementAxisVert));
    }

    static bool IsRepeating(int axis)
    {
        var action = InputPlayer.Instance![axis];
        return action.IsTriggered(ButtonRepeating) || action.IsTriggered(NegativeButtonRepeating);
    }

    void RepaintIfSubmitHeld(Genre _)
    {
        bool isPainting = ControllerManager.IsGamePad && InputPlayer.Instance![UISubmit].IsHeld;
        if (isPainting && HasFocus && IsStocking) shelf.SetCurrentBook();
    }
}
