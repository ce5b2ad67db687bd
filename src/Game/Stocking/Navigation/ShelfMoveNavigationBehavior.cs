using Engine;
using Framework;

namespace Game;

/// <summary>
/// A navigation strategy for a focused shelf. Left and right move the shelf cursor from book to book, and on to the
/// neighbouring shelf of the same height.
/// </summary>
public sealed class ShelfMoveNavigationBehavior(Shelf shelf) : ShelfNavigationBehavior
{
    /// <summary>The strategy for up and down.</summary>
    public NavigationBehavior? verticalBehaviour;

    /// <summary>The strategy for left and right where there is no further shelf of the same height.</summary>
    public NavigationBehavior? endBehaviour;

    /// <summary>Extra seconds before a held direction repeats after a move up or down.</summary>
    public float repeatOffset;

    /// <summary>
    /// Whether the player stocks the shelf: a held button paints or clears the positions that the cursor reaches. If
    /// not, the player only looks at the books, and the cursor passes over gaps.
    /// </summary>
    public bool changeBooks = true;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is not { IsNavigatableInParent: true } || !shelf.BooksSetup) return null;

        if (BookInShelf.CurrentBookInShelf is not { } current)
        {
            BookInShelf.CurrentBookInShelf = shelf.FindNearestBook(shelf.BooksInShelf[0]);
            return null;                        // the first press only lets the cursor appear
        }

        var direction = NavigatableBase.CalculateMoveDirection(data.direction);
        if (direction is not (MoveDirection.Left or MoveDirection.Right))
        {
            NavigatableControllerGlobal.Instance?.ResetRepeat(repeatOffset);
            return verticalBehaviour?.GetNextNavigatable(data);
        }

        int step = direction is MoveDirection.Right ? 1 : -1;
        int index = current.Index + step;
        while (!changeBooks && shelf.BooksInShelf.ElementAtOrDefault(index) is { ShouldBeVisible: false }) index += step;

        if (index < 0 || index >= shelf.BooksInShelf.Count)
            return GetNeighbour(step) ?? endBehaviour?.GetNextNavigatable(data);

        BookInShelf.CurrentBookInShelf = shelf.BooksInShelf[index];
        if (changeBooks) PaintIfButtonHeld(shelf);
        return null;
    }

    /// <summary>Returns the nearest shelf of the same height to the right (step 1) or left (-1), or null.</summary>
    NavigatableElement? GetNeighbour(int step)
    {
        var start = shelf.GetViewportRect().Centre;
        return GetShelvesAt(shelf.Height)
            .Where(other => other.Object != shelf.Object && (other.GetViewportRect().Centre.X - start.X) * step > 0)
            .MinBy(other => (other.GetViewportRect().Centre - start).LengthSquared());
    }
}
