using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows where the current book position is while a shelf has the focus of the gamepad or keyboard. It moves its
/// object there, and lays a UI element over the position.
/// </summary>
/// <param name="picture">The UI element, anchored to the centre of the canvas; or null to show nothing.</param>
public sealed class ShelfCursor(UIObject? picture) : Component
{
    /// <summary>How far in front of the position's centre the cursor's object is, in metres.</summary>
    public float distanceFromShelf = 0.12f;

    /// <summary>Returns the position under the mouse, which is marked while no shelf has the focus.</summary>
    public Func<BookInShelf?>? getPointedBook;

    /// <summary>Whether a shelf had the focus of the gamepad or keyboard at the end of the last frame.</summary>
    public bool HasFocus { get; private set; }

    /// <summary>The position that the cursor marks, or null while it is hidden.</summary>
    public BookInShelf? MarkedBook { get; private set; }

    protected override void OnEnabled() => Frame.OnCamerasMoved += FollowCurrentBook;

    protected override void OnDisabled()
    {
        Frame.OnCamerasMoved -= FollowCurrentBook;
        HasFocus = false;
        Mark(null);
    }

    void FollowCurrentBook()
    {
        var current = BookInShelf.CurrentBookInShelf;
        HasFocus = NavigatableBase.currentElement.Alive is { Selected: true, IsNavigatableInParent: true } element
            && element.Object == current?.shelf.Object;

        if (HasFocus) Object.Position = current!.GetPosition() - Object.Forward * distanceFromShelf;
        Mark(HasFocus ? current : getPointedBook?.Invoke());
    }

    void Mark(BookInShelf? book)
    {
        MarkedBook = book;
        picture?.Active = book is not null;
        if (book is null || picture?.Canvas is not { } canvas) return;

        var bounds = book.GetViewportRect();
        var canvasSize = Screen.Size / canvas.Scale;
        picture.Offset = (bounds.Centre - new Vector2(0.5f)) * canvasSize;
        picture.Size = bounds.Size * canvasSize;
    }
}
