using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// What the stocking screen lays over the shelves: a ghost book in the selected genre's colour at the cursor or under
/// the mouse, and the number of books on that shelf at the shelf's corner.
/// </summary>
sealed class ShelfMarkers : UIObject
{
    const float GhostAlpha = 0.55f;
    const float GhostHeight = 0.86f;            // of the shelf's

    readonly SolidRectangle ghost = new() { Anchor = new(Vector2.Zero, new(1, GhostHeight)) };
    readonly Image pointer = new("kit/pointer") { Anchor = Anchors.Top, Pivot = new(0.5f, 0.2f), Size = new(48, 58) };
    readonly NameText countLabel = new() { FontSize = 24, WordWrap = false };
    readonly Tag count;
    (int Books, int Capacity) shownCount;

    public ShelfMarkers()
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;
        count = Add(new Tag(countLabel) { Pivot = new(0.5f, 0.5f), Active = false });
        CursorPicture = Add(new UIObject("ShelfCursor") { Active = false, Children = [ghost, pointer] });
        Add(new Updater(this));
    }

    /// <summary>The element that the scene's shelf cursor moves over the marked position.</summary>
    public UIObject CursorPicture { get; }

    /// <summary>The shelf cursor of the current scene.</summary>
    public ShelfCursor? Cursor { get; set; }

    void Refresh()
    {
        var book = Cursor.Alive?.MarkedBook;
        count.Active = book is not null;
        if (book?.shelf.ShelfData is not { } data) return;

        pointer.Active = Cursor!.HasFocus;
        ghost.Active = !book.ShouldBeVisible && StockingScreen.SelectedGenre is not Genre.None;

        // On the board below the shelf's right end, where it hides none of the shelf's own books.
        var bounds = book.shelf.GetViewportRect();
        var corner = (bounds.BottomLeft + new Vector2(bounds.Width, 0)) * Screen.Size;
        count.Offset = Canvas!.ScreenToCanvas(corner) - new Vector2(count.Width / 2 + 28, count.Height / 2 - 6);

        if (shownCount == (data.TotalBooks, data.capacity)) return;

        shownCount = (data.TotalBooks, data.capacity);
        countLabel.Text = Text.Key("Stocking_Count").With("$Fill", data.TotalBooks).With("$Total", data.capacity);
    }

    /// <summary>Updates the markers once a frame, and their colour when the selected genre changes.</summary>
    sealed class Updater(ShelfMarkers markers) : Component
    {
        SetupUpdatable<Colour>? genreColour;

        protected override void OnEnabled() => genreColour = new SelectedGenreColor().Setup(TintGhost);
        protected override void OnDisabled() => genreColour?.Dispose();
        protected override void OnLateUpdate() => markers.Refresh();

        void TintGhost(Colour colour) => markers.ghost.Colour = colour with { A = GhostAlpha };
    }
}
