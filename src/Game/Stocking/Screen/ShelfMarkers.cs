using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// What the stocking screen lays over the shelves: a tag on each, a ghost book in the selected genre's colour at the
/// cursor or under the mouse, and the title of the book there if its spine is too small to read.
/// </summary>
sealed class ShelfMarkers : UIObject
{
    const float GhostAlpha = 0.55f;
    const float GhostHeight = 0.86f;            // of the shelf's
    const float MinReadableShelfHeight = 110;   // pixels
    const float TitleGap = 44;                  // above the highest shelf, clear of the cursor's arrow

    readonly SolidRectangle ghost = new() { Anchor = new(Vector2.Zero, new(1, GhostHeight)) };
    readonly Image pointer = new("kit/pointer") { Anchor = Anchors.Top, Pivot = new(0.5f, 0.2f), Size = new(48, 58) };
    readonly NameText titleLabel = new() { FontSize = 24, WordWrap = false };
    readonly Tag title;
    readonly ReservedSpace titleStrip = new() { Anchor = Anchors.StretchBottom };
    readonly UIObject tagLayer = new("tags") { Anchor = Anchors.Fill };
    readonly List<ShelfTag> tags = [];
    (Genre Genre, int Id)? titledBook;

    public ShelfMarkers()
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;
        Add(tagLayer);
        Add(titleStrip);
        title = Add(new Tag(titleLabel) { Name = "BookTitle", Active = false });
        CursorPicture = Add(new UIObject("ShelfCursor") { Active = false, Children = [ghost, pointer] });
        Add(new Updater(this));
    }

    /// <summary>The element that the scene's shelf cursor moves over the marked position.</summary>
    public UIObject CursorPicture { get; }

    /// <summary>The bookcases of the current scene.</summary>
    public BookcaseRow? Bookcases { get; set; }

    void Refresh()
    {
        var row = Bookcases.Alive;
        var book = row?.Cursor.MarkedBook;

        pointer.Active = row is { Cursor.HasFocus: true };
        ghost.Active = book is { ShouldBeVisible: false } && StockingScreen.SelectedGenre is not Genre.None;
        ShowTags(row?.Bookshelf.Shelves ?? [], book?.shelf);

        if (row is { Bookshelf.Shelves: [.., var highestShelf] }) PlaceTitles(highestShelf);
        title.Active = book is { ShouldBeVisible: true }
            && book.GetViewportRect().Height * Screen.Size.Y < MinReadableShelfHeight;
        if (title.Active) ShowTitle(book!, row!);
    }

    void ShowTags(IReadOnlyList<Shelf> shelves, Shelf? marked)
    {
        while (tags.Count < shelves.Count) tags.Add(tagLayer.Add(new ShelfTag()));

        for (int i = 0; i < tags.Count; i++)
        {
            if (i < shelves.Count) tags[i].Show(shelves[i], showsCount: shelves[i] == marked);
            else tags[i].Active = false;
        }
    }

    /// <summary>Sets the height of the titles above the bookcases, where the tag hides no other book.</summary>
    void PlaceTitles(Shelf highestShelf)
    {
        float top = highestShelf.GetViewportRect().Top;
        titleStrip.Offset = new(0, top * Height + TitleGap);
        titleStrip.Size = new(0, title.Height);
    }

    /// <summary>Names a book above the bookcases.</summary>
    void ShowTitle(BookInShelf book, BookcaseRow row)
    {
        float x = (book.GetViewportRect().Centre.X - 0.5f) * Width;
        title.Offset = new(x, titleStrip.Offset.Y - Height / 2);

        // Towards an end of the row the tag reaches inwards, so that a long title stays clear of the UI beside it.
        title.Pivot = new(0.5f + (book.GetPosition().X - row.Position.X) / row.Placement.TotalWidth, 0);
        if (titledBook == (book.Genre, book.GetBookId)) return;

        titledBook = (book.Genre, book.GetBookId);
        titleLabel.Text = book.GetProfile() is { } profile ? Text.Computed(profile.GetTitleLocalized) : Text.None;
    }

    /// <summary>Updates the markers once a frame, and their colour when the selected genre changes.</summary>
    sealed class Updater(ShelfMarkers markers) : Component
    {
        SetupUpdatable<Colour>? genreColour;

        protected override void OnEnabled()
        {
            genreColour = new SelectedGenreColor().Setup(TintGhost);
            Frame.OnCamerasMoved += markers.Refresh;
        }

        protected override void OnDisabled()
        {
            genreColour?.Dispose();
            Frame.OnCamerasMoved -= markers.Refresh;
            markers.Bookcases = markers.Bookcases.Alive;        // destroyed ones would stay in memory
        }

        void TintGhost(Colour colour) => markers.ghost.Colour = colour with { A = GhostAlpha };
    }
}
