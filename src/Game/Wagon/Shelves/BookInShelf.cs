using System.Numerics;
using Engine;

namespace Game;

/// <summary>One book position of a shelf in a scene. It holds a book, or is empty.</summary>
public sealed class BookInShelf
{
    const float MoveSeconds = 0.16f, ScaleSeconds = 0.1f, TurnSeconds = 0.15f;      // of the bounce

    /// <summary>The rotation of a book in its shelf: it stands against the back and faces the viewer.</summary>
    public static readonly Quaternion Rotation = Rotations.FromDegrees(0, 180, 0);

    static readonly Vector3 bounceStartOffset = new(0, 0.25f, -1);
    static readonly Quaternion bounceStartRotation = Rotations.FromDegrees(4, 180, 0);
    static BookInShelf? currentBook;

    Tween? _bounce;

    /// <summary>Creates a position, and adds its hidden book object to the shelf.</summary>
    internal BookInShelf(Shelf shelf, int index, float leftEdge, float width)
    {
        this.shelf = shelf;
        Index = index;
        PositionInShelf = leftEdge;
        Width = width;

        Visualization = new(this);
        Visualization.SetLocalPositionAndRotation(RestPosition, Rotation);
        shelf.Object.Add(Visualization);
    }

    /// <summary>Raised with the position to which the shelf cursor moves, before the cursor is there.</summary>
    public static event Action<BookInShelf?>? OnCurrentBookChanged;

    /// <summary>
    /// The position of the shelf cursor, which the gamepad and the arrow keys move. Null when its shelf is gone.
    /// </summary>
    public static BookInShelf? CurrentBookInShelf
    {
        get => currentBook is { shelf.IsDestroyed: false } ? currentBook : null;
        set
        {
            if (value == currentBook) return;

            OnCurrentBookChanged.InvokeSafely(value, nameof(BookInShelf));
            currentBook = value;
        }
    }

    public Shelf shelf { get; }
    public int Index { get; }

    /// <summary>The x of the position's left edge in the shelf's local space.</summary>
    public float PositionInShelf { get; }

    public float Width { get; }

    /// <summary>The object that shows the position's book. It is inactive while the position is empty.</summary>
    public BookVisualization Visualization { get; }

    /// <summary>The genre of the book at the position, or <c>None</c> if it is empty.</summary>
    public Genre Genre => shelf.ShelfData?.distribution[Index] ?? Genre.None;

    /// <summary>The id of the book at the position. Meaningless while the position is empty.</summary>
    public int GetBookId => shelf.ShelfData?.bookIDs[Index] ?? 0;

    public bool ShouldBeVisible => Genre is not Genre.None;

    /// <summary>The middle of the position's floor in the shelf's local space.</summary>
    public Vector3 LocalPositionInShelf => new(PositionInShelf + Width / 2, -shelf.HeightExtend, 0);

    Vector3 RestPosition => LocalPositionInShelf + new Vector3(0, 0, shelf.DepthExtend);

    /// <summary>Takes the shelf cursor off the shelves, without raising an event.</summary>
    public static void ResetCurrentBookInShelf() => currentBook = null;

    /// <summary>Exchanges the position's book for one from storage. <c>None</c> only takes the book back.</summary>
    public ShelfData.PlacementResult SetGenre(Genre genre) =>
        shelf.ShelfData?.AddBookFromStorageToShelf(Index, genre) ?? ShelfData.PlacementResult.Failed;

    /// <summary>Sells the book at the position, which empties it.</summary>
    public void Sell()
    {
        if (shelf.ShelfData is { } data) Inventory.Instance.SellBook(data, Index);
        else Log.Warning("[BookInShelf] A book cannot be sold from a shelf that is not in the shop.");
    }

    /// <summary>Returns the catalogue entry of the book at the position, or null if it is empty.</summary>
    public BookProfile? GetProfile() => ShouldBeVisible ? BookProfileMap.GetBook(Genre, GetBookId) : null;

    /// <summary>Returns the centre of the position in world space.</summary>
    public Vector3 GetPosition() => shelf.GetBookPosition(Index);

    /// <summary>Returns the viewport rectangle that the position covers at the front of its shelf.</summary>
    public Rectangle GetViewportRect() => shelf.GetViewportRect(PositionInShelf, PositionInShelf + Width);

    /// <summary>Shows the position's book, or hides it if the position is empty.</summary>
    /// <param name="bounce">Whether a new book drops in and an old one is seen to leave.</param>
    public void Show(bool bounce)
    {
        if (bounce && Visualization.Active && !ShouldBeVisible) shelf.bookshelf?.Batch?.ShowDeparture(Visualization);

        _bounce?.Stop();
        Visualization.Active = ShouldBeVisible;
        if (!ShouldBeVisible) return;

        ApplyLook();
        if (bounce) Bounce();
        else Visualization.ApplyInitialLocationAndRotation();
    }

    /// <summary>Stops the drop-in animation of the position's book where it is.</summary>
    public void DisposeBounce()
    {
        _bounce?.Stop();
        _bounce = null;
    }

    void ApplyLook() =>
        Visualization.Apply(Genre, Width, shelf.HeightRange * shelf.GetHeightMultiplier(PositionInShelf));

    void Bounce()
    {
        _bounce ??= new(Visualization, MoveSeconds, ApplyBounce) { Ease = Easing.Linear, UsesScaledTime = true };
        _bounce.Restart();
    }

    void ApplyBounce(float progress)
    {
        Visualization.SetPose(
            Vector3.Lerp(LocalPositionInShelf + bounceStartOffset, RestPosition, GetPart(MoveSeconds)),
            Quaternion.Slerp(bounceStartRotation, Rotation, GetPart(TurnSeconds)),
            scale: GetPart(ScaleSeconds));

        float GetPart(float seconds) => Easing.OutQuad(MathF.Min(progress * MoveSeconds / seconds, 1));
    }
}
