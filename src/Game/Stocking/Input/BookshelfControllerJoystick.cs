using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Paints and clears the position under the shelf cursor, with the gamepad or with the keyboard alone. It acts only
/// while a shelf has the focus.
/// </summary>
public sealed class BookshelfControllerJoystick(ShelfCursor cursor)
    : DeviceSpecificController(RealControllerType.Joystick | RealControllerType.KeyboardAndMouse)
{
    static readonly int[] paintActions = [SubmitRight, SubmitLeft];
    static readonly int[] clearActions = [ClearRight, ClearLeft];

    // Whether the held button was pressed on the shelves. One that closed a menu must not repeat on them.
    bool isStroke;

    static InputPlayer Player => InputPlayer.Instance!;

    protected override void OnUpdate()
    {
        var shelf = BookInShelf.CurrentBookInShelf?.shelf;
        if (!cursor.HasFocus || !ModalStack.AcceptsInput(Object) || shelf?.bookshelf is not { Interactable: true })
        {
            isStroke = false;
            return;
        }

        // The gamepad has buttons for filling; on the keyboard, the fill key is a modifier as it is for the mouse.
        if (ControllerManager.IsGamePad && Player[FillGenre].WentDown) shelf.FillFromCurrentBook();
        if (Player[ClearFillGenre].WentDown) shelf.DeleteFillFromCurrentBook();

        bool isFilling = !ControllerManager.IsGamePad && Player[FillGenre].IsHeld;
        if (IsRepeating(paintActions))
        {
            if (isFilling) shelf.FillFromCurrentBook();
            else if (HasBegun(paintActions)) shelf.SetCurrentBook();
            else shelf.ContinueAtCurrentBook();
        }
        else if (IsRepeating(clearActions))
        {
            if (isFilling) shelf.DeleteFillFromCurrentBook();
            else shelf.DeleteCurrentBook();
        }
    }

    static bool HasBegun(int[] actions) => Array.Exists(actions, static id => Player[id].WentDown);

    bool IsRepeating(int[] actions)
    {
        foreach (int id in actions)
        {
            if (Player[id].WentDown) isStroke = !NavigatableControllerGlobal.Instance!.IsMispress;
            if (isStroke && Player[id].IsTriggered(InputEventType.ButtonRepeating)) return true;
        }
        return false;
    }
}
