using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

// Painting: putting books of the selected genre onto positions, or taking them back into storage.
public sealed partial class Shelf
{
    const float FILL_BREAK_TIME = 0.016f;       // seconds between two steps of a fill
    const int TIMES_PER_FRAME = 5;              // positions in one step

    static bool _errorEventInvokedThisDrag;
    static bool _replacesBooks;                 // whether the stroke began on a book, and so paints over books

    int _prevIndex = -1;                        // where the brush was last, also above or below the shelf

    /// <summary>The genre that painting puts onto the shelves. With <c>None</c>, painting takes books back.</summary>
    public static Genre SelectedGenre { get; set; } = Genre.Crime;

    /// <summary>Raised after painting has changed a position, with the new genre or <c>None</c>.</summary>
    public static event Action<Genre>? OnSetGenre;

    /// <summary>Raised when painting finds no book of a genre in storage, at most once in a stroke.</summary>
    public static event Action<Genre>? OnFailedToSetGenre;

    /// <summary>
    /// Begins a brush stroke at a world point. One that begins on a gap fills gaps, and leaves the books that it passes.
    /// </summary>
    /// <param name="remove">True to take books back, false to put in books of the selected genre.</param>
    public void StartChangingBooks(Vector3 worldPoint, bool remove)
    {
        BeginStroke(worldPoint, GetBookAtPosition(worldPoint));
        ContinueChangingBooks(worldPoint, remove);
    }

    /// <summary>Moves the brush to a world point, and paints every position that it passes on the way.</summary>
    public void ContinueChangingBooks(Vector3 worldPoint, bool remove)
    {
        var point = ToLocal(worldPoint);
        int index = GetIndexAtDistance(point.X);
        if (IsInBand(point)) SetHitSlot(index, GetBrushGenre(remove));
        _prevIndex = index;
    }

    /// <summary>
    /// Returns a coroutine that flood-fills the run of equal positions at a world point from left to right, for as
    /// long as storage has books. Beside books that have the selected genre already, it fills the nearest gap.
    /// </summary>
    public IEnumerator Fill(Vector3 worldPoint, bool remove)
    {
        var clicked = GetBookAtPosition(worldPoint);
        if (clicked is not null && clicked.Genre == GetBrushGenre(remove)) clicked = FindNearestGap(clicked);
        if (clicked is null) yield break;

        var runGenre = clicked.Genre;
        int start = clicked.Index;
        while (start > 0 && books[start - 1].Genre == runGenre) start--;

        for (int index = start; HasPosition(index) && books[index].Genre == runGenre; index++)
        {
            var genre = GetBrushGenre(remove);
            bool hasStock = genre is not Genre.None && Inventory.Instance.storage[(int)genre] > 0;
            if (!remove && !hasStock) yield break;

            SetGenre(index, genre);
            if ((index - start + 1) % TIMES_PER_FRAME == 0) yield return new Seconds(FILL_BREAK_TIME);
        }
    }

    /// <summary>
    /// Returns the empty position on the shelf that is nearest to another, or null if the shelf is full.
    /// </summary>
    public BookInShelf? FindNearestGap(BookInShelf start) => FindNearest(start, isEmpty: true);

    /// <summary>
    /// Returns the position with a book that is nearest to another on the shelf, or null if the shelf is empty.
    /// </summary>
    public BookInShelf? FindNearestBook(BookInShelf start) => FindNearest(start, isEmpty: false);

    /// <summary>Puts a book of the selected genre at the shelf cursor's index, as a stroke of its own.</summary>
    public void SetCurrentBook()
    {
        _replacesBooks = BookInShelf.CurrentBookInShelf is { Genre: not Genre.None };
        PaintCurrentBook(SelectedGenre);
    }

    /// <summary>Goes on with that stroke at the shelf cursor's index, while the button is held.</summary>
    public void ContinueAtCurrentBook()
    {
        if (BookInShelf.CurrentBookInShelf is { } current && MayPaint(current, SelectedGenre))
            PaintCurrentBook(SelectedGenre);
    }

    /// <summary>Takes the book at the shelf cursor's index back into storage.</summary>
    public void DeleteCurrentBook() => PaintCurrentBook(Genre.None);

    /// <summary>Flood-fills the run of equal positions at the shelf cursor with the selected genre.</summary>
    public void FillFromCurrentBook() => StartFillAtCurrentBook(remove: false);

    /// <summary>Takes the run of equal books at the shelf cursor back into storage.</summary>
    public void DeleteFillFromCurrentBook() => StartFillAtCurrentBook(remove: true);

    /// <summary>Puts the brush down at a world point, without painting yet.</summary>
    /// <param name="first">The position under the brush, which may be on another shelf, or null.</param>
    internal void BeginStroke(Vector3 worldPoint, BookInShelf? first)
    {
        _replacesBooks = first is { Genre: not Genre.None };
        _errorEventInvokedThisDrag = false;
        _prevIndex = GetIndexAtDistance(ToLocal(worldPoint).X);
    }

    static bool MayPaint(BookInShelf position, Genre genre) =>
        _replacesBooks || genre is Genre.None || position.Genre is Genre.None;

    static Genre GetBrushGenre(bool remove) => remove ? Genre.None : SelectedGenre;

    BookInShelf? FindNearest(BookInShelf start, bool isEmpty)
    {
        for (int distance = 0; distance < books.Count; distance++)
        {
            foreach (int index in (ReadOnlySpan<int>)[start.Index + distance, start.Index - distance])
            {
                if (HasPosition(index) && books[index].Genre is Genre.None == isEmpty) return books[index];
            }
        }
        return null;
    }

    void StartFillAtCurrentBook(bool remove)
    {
        if (BookInShelf.CurrentBookInShelf is { } current) StartCoroutine(Fill(current.GetPosition(), remove));
    }

    void PaintCurrentBook(Genre genre)
    {
        if (!BooksSetup) return;

        _errorEventInvokedThisDrag = false;
        BookInShelf.CurrentBookInShelf ??= books[0];
        if (HasPosition(BookInShelf.CurrentBookInShelf.Index)) SetGenre(BookInShelf.CurrentBookInShelf.Index, genre);
    }

    /// <summary>Paints from the brush's previous index to a new one. Either of them may lie beside the shelf.</summary>
    void SetHitSlot(int index, Genre genre)
    {
        if (!HasPosition(index) && !HasPosition(_prevIndex)) return;

        int from = ClampIndex(_prevIndex);
        int to = ClampIndex(index);
        int step = to >= from ? 1 : -1;
        for (int i = from; i != to + step; i += step)
        {
            if (MayPaint(books[i], genre)) SetGenre(i, genre);
        }
    }

    void SetGenre(int index, Genre genre)
    {
        switch (books[index].SetGenre(genre))
        {
            case ShelfData.PlacementResult.Successful:
                bookshelf?.ShowEffect(GetBookPosition(index) - Object.Forward * DepthExtend);
                OnSetGenre.InvokeSafely(genre, this);
                break;
            case ShelfData.PlacementResult.Failed when !_errorEventInvokedThisDrag:
                _errorEventInvokedThisDrag = true;
                OnFailedToSetGenre.InvokeSafely(genre, this);
                break;
        }
    }
}
