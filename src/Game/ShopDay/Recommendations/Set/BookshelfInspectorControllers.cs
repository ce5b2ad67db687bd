using System.Numerics;
using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Selects books with the mouse or a finger, on the UI element that shows the shelves. A press selects the book under
/// it, and dragging runs along the spines. Empty positions are ignored.
/// </summary>
public sealed class BookshelfInspectorControllerPointerBased : Component, IPressHandler, IDragHandler
{
    /// <summary>Whether pressing the selected book puts it back.</summary>
    public bool deselectIfSameBookIsClickedAgain = true;

    BookInShelf? lastInspected;

    /// <summary>The shelves on the screen, or null while no book may be selected.</summary>
    public BookcaseRow? Bookcases
    {
        get;
        set
        {
            field = value;
            lastInspected = null;
        }
    }

    /// <summary>Returns the book under a screen point in pixels, or null if there is none.</summary>
    public BookInShelf? GetBookAt(Vector2 screenPoint) =>
        Bookcases?.GetBookAt(screenPoint) is { ShouldBeVisible: true } book ? book : null;

    void IPressHandler.OnPointerDown(PointerEvent e)
    {
        lastInspected = null;
        Inspect(e, deselectIfSameBookIsClickedAgain);
    }

    void IPressHandler.OnPointerUp(PointerEvent e) { }

    void IDragHandler.OnDrag(PointerEvent e) => Inspect(e, mayDeselect: false);

    void Inspect(PointerEvent e, bool mayDeselect)
    {
        if (e.Button is not PointerButton.Left) return;
        if (GetBookAt(e.Position) is not { } book || book == lastInspected) return;

        lastInspected = book;
        var manager = RecommendationManager.Instance!;
        manager.SelectedBook = mayDeselect && manager.SelectedBook == book ? null : book;
        book.shelf.Object.Get<NavigatableElement>()!.SetSelected();         // the keys go on from there
    }
}

/// <summary>
/// Selects the position of the shelf cursor wherever the gamepad or the arrow keys move it. A direction that is still
/// held when the shelves appear moves nothing.
/// </summary>
public sealed class BookshelfInspectorControllerJoystick(RecommendationManager manager, ShelfCursor cursor) : Component
{
    static readonly int[] directions = [UIHorizontal, UIVertical, ShelfMovementAxis, ShelfMovementAxisVert];

    bool hasPressedDirection;       // since the shelves appeared, or since no book has been selected

    protected override void OnEnabled()
    {
        hasPressedDirection = false;
        BookInShelf.ResetCurrentBookInShelf();
        manager.onSelectedBookChanged += MoveCursorToSelection;
    }

    protected override void OnDisabled()
    {
        manager.onSelectedBookChanged -= MoveCursorToSelection;
        BookInShelf.ResetCurrentBookInShelf();
    }

    protected override void OnLateUpdate()
    {
        // One that leads through a menu over the shelves takes no book.
        hasPressedDirection |= ModalStack.AcceptsInput(Object) && Array.Exists(directions,
            static id => InputPlayer.Instance![id] is { WentDown: true } or { Negative.WentDown: true });

        if (!hasPressedDirection) MoveCursorToSelection();
        else if (cursor.HasFocus && manager.IsAwaitingAnswer) manager.SelectedBook = BookInShelf.CurrentBookInShelf;
    }

    // So that the keys go on from a book that the mouse has selected.
    void MoveCursorToSelection()
    {
        BookInShelf.CurrentBookInShelf = manager.SelectedBook;
        hasPressedDirection &= manager.SelectedBook is not null;
    }
}
