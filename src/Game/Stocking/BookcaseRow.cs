using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The shop's bookcases with their books, side by side around the object's origin and facing -z. The gamepad and the
/// arrow keys move the shelf cursor over them, and the first bookcase asks for the focus whenever the row is activated.
/// </summary>
public sealed class BookcaseRow : SceneObject
{
    /// <summary>How far in front of the row's origin the spines of the books are, in metres.</summary>
    public const float SpineOffset = 0.11f;

    /// <param name="cursorPicture">The UI element that marks the cursor, anchored to the canvas's centre.</param>
    /// <param name="isStocking">Whether the player may change the books, and the stocking camera frames them.</param>
    public BookcaseRow(UIObject? cursorPicture = null, bool isStocking = false) : base("bookcases")
    {
        var layout = CMSManager.Get<BookcaseLayout>("layout_Bookcases");
        Bookshelf = new() { Interactable = isStocking };
        Placement = new(LightGradients.MixMood("noon", "clear", "indoors"))
        {
            slotReferences = layout.slotReferences,
            shelfAttribute = layout.shelfAttribute,
            spacing = layout.spacing,
            prepareShelf = MakeFocusable,
        };
        Cursor = new(cursorPicture);

        Add(Bookshelf);
        Add(new SceneObject("row") { Components = [Placement] });
        Add(new SceneObject("cursor") { Components = [Cursor] });
    }

    public Bookshelf Bookshelf { get; }
    public ShelfPlacementManager Placement { get; }
    public ShelfCursor Cursor { get; }

    /// <summary>Called when the submit button is pressed while a shelf has the focus.</summary>
    public Action? OnSubmit { get; init; }

    /// <summary>The UI element that gets the focus when the cursor leaves the highest shelf upwards.</summary>
    public NavigatableBase? ElementAbove { get; init; }

    /// <summary>
    /// The UI element that gets the focus when the cursor leaves the lowest shelf downwards, and when stocking also to
    /// the right.
    /// </summary>
    public NavigatableBase? ElementBelow { get; init; }

    /// <summary>Whether the focus indicator is drawn around the shelf that the cursor is on.</summary>
    public bool OutlinesShelf { get; init; }

    /// <summary>Returns the book position under a screen point in pixels, whether empty or not, or null.</summary>
    public BookInShelf? GetBookAt(Vector2 screenPoint) =>
        Bookshelf.TryGetWorldPoint(screenPoint, -SpineOffset, out var point) ? Bookshelf.GetBookInShelfAt(point) : null;

    void MakeFocusable(Shelf shelf)
    {
        bool isStocking = Bookshelf.Interactable;
        var move = new ShelfMoveNavigationBehavior(shelf)
        {
            changeBooks = isStocking,
            verticalBehaviour = new ShelfVerticalBehaviour { above = ElementAbove, below = ElementBelow },
            endBehaviour = new ShelfWrapBehaviour { after = isStocking ? ElementBelow : null },
        };

        if (isStocking) shelf.Object.Add(new ShelfTarget(shelf));
        shelf.Object.Add(new NavigatableElement3D
        {
            collider = shelf.boxCollider,
            camera = Bookshelf.camera,
            showOutline = OutlinesShelf,
            navigatableConditional = () => !ControllerManager.IsUsingPointer && (isStocking || shelf.HasBooks),
            moveBehavior = move,
            selectBehaviour = new ShelfSelectNavigationBehaviour(shelf) { changeBooks = isStocking },
            onSubmit = new(OnSubmit),
            onCancel = new() { Active = false },
        });

        var secondStick = new NavigationBehaviourExecuter(move);
        shelf.Object.Add(secondStick);
        shelf.Object.Add(new StockingShelfExtension(shelf, secondStick));
    }
}
