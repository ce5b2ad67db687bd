using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// A navigation strategy that puts the shelf cursor on a shelf which has just got the focus, at the position that the
/// player's move leads to. It never passes the focus on.
/// </summary>
public sealed class ShelfSelectNavigationBehaviour(Shelf shelf) : ShelfNavigationBehavior
{
    /// <summary>
    /// Whether the player stocks the shelf: a held button paints or clears the position at which the cursor arrives. If
    /// not, the cursor arrives at a book rather than at a gap.
    /// </summary>
    public bool changeBooks = true;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (!shelf.BooksSetup) shelf.Setup();
        if (!shelf.BooksSetup) return null;

        var position = PickBook(BookInShelf.CurrentBookInShelf);
        BookInShelf.CurrentBookInShelf = changeBooks ? position : shelf.FindNearestBook(position) ?? position;

        // Only a stroke from another shelf goes on. The press that closes a menu must not paint the shelf behind it.
        bool isStroke = GetMoveDirection() is not MoveDirection.None
            && NavigatableBase.previousElement?.Object.Get<Shelf>() is not null;
        if (changeBooks && isStroke) PaintIfButtonHeld(shelf);
        return null;
    }

    static MoveDirection GetMoveDirection()
    {
        var player = InputPlayer.Instance!;
        var axis = player.Axis2D(UIHorizontal, UIVertical) + player.Axis2D(ShelfMovementAxis, ShelfMovementAxisVert);
        return axis.LengthSquared() < 0.1f ? MoveDirection.None : NavigatableBase.CalculateMoveDirection(axis);
    }

    BookInShelf PickBook(BookInShelf? current)
    {
        if (current is null) return PickFirstBook();
        if (current.shelf == shelf) return current;

        return GetMoveDirection() switch
        {
            MoveDirection.Up or MoveDirection.Down => shelf.GetClosestBookToPosition(current.GetPosition()),
            MoveDirection.Left => shelf.BooksInShelf[^1],
            _ => shelf.BooksInShelf[0],
        };
    }

    /// <summary>
    /// Returns where a cursor begins that was on no shelf before. Where books can be placed it is the first gap, so that
    /// the first press of the button places one.
    /// </summary>
    BookInShelf PickFirstBook()
    {
        var firstGap = changeBooks ? shelf.BooksInShelf.FirstOrDefault(static book => !book.ShouldBeVisible) : null;
        return firstGap ?? shelf.BooksInShelf[0];
    }
}
