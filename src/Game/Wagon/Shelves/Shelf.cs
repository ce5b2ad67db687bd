using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows one shelf of the shop in a scene, as a row of book positions across a box. In the shelf's local space the box
/// is centred on the origin: x runs along the shelf, and the spines face towards -z.
/// </summary>
public sealed partial class Shelf : Component
{
    const float MaxWidthVariation = 0.4f;       // of the average width; from one half on, widths could turn negative

    readonly List<BookInShelf> books = [];

    public required ShelfPartReference shelfPartReference;

    /// <summary>The volume in which the shelf's books stand.</summary>
    public required BoxCollider boxCollider;

    /// <summary>The largest random shift of the boundary between two book positions, in metres.</summary>
    public float bookWidthVariation = 0.1f;

    /// <summary>The lowest (x) and highest (y) height of a book on the shelf, in metres.</summary>
    public Vector2 HeightRange = new(0, 1);

    /// <summary>A factor on the height of the books, from the shelf's left end (0) to its right end (1).</summary>
    public Curve heightOverPosition = new([0, 1]);

    float _targetWidth, _widthExtend;
    bool _baseSetup;

    /// <summary>The group of shelves that encloses this one, or null.</summary>
    public Bookshelf? bookshelf { get; private set; }

    /// <summary>The saved books of the shelf, or null while it is disabled or its part is not equipped.</summary>
    public ShelfData? ShelfData { get; private set; }

    /// <summary>The level of the shelf in its bookcase, where 0 is the lowest.</summary>
    public int Height => shelfPartReference.height;

    public int Capacity => shelfPartReference.capacity;

    /// <summary>Whether the shelf has its book positions and follows the changes of its saved books.</summary>
    public bool BooksSetup => ShelfData is not null;

    /// <summary>The shelf's book positions from left to right, empty ones included.</summary>
    public IReadOnlyList<BookInShelf> BooksInShelf => books;

    /// <summary>Whether any of the shelf's positions has a book.</summary>
    public bool HasBooks => books.Exists(static book => book.ShouldBeVisible);

    /// <summary>Half the height of the shelf's box, in metres.</summary>
    public float HeightExtend { get; private set; }

    /// <summary>Half the depth of the shelf's box, in metres.</summary>
    public float DepthExtend { get; private set; }

    /// <summary>The shelf's box in world space.</summary>
    public Bounds WorldBounds => boxCollider.LocalBounds.Transform(Object.LocalToWorld);

    /// <summary>Creates the shelf's book positions if necessary, registers the shelf and shows its books.</summary>
    public void Setup()
    {
        if (!_baseSetup) SetUpFrame();
        if (!BooksSetup) SetUpBooks();

        bookshelf?.AddShelf(this);

        foreach (var book in books) book.Show(bounce: false);
    }

    /// <summary>Returns the book position at a world point, or null if the point lies beside the shelf.</summary>
    public BookInShelf? GetBookAtPosition(Vector3 worldPoint)
    {
        var point = ToLocal(worldPoint);
        int index = GetIndexAtDistance(point.X);
        return IsInBand(point) && HasPosition(index) ? books[index] : null;
    }

    /// <summary>Returns the book position that lies above or below a world point, or else the nearer end.</summary>
    public BookInShelf GetClosestBookToPosition(Vector3 worldPoint) =>
        books[ClampIndex(GetIndexAtDistance(ToLocal(worldPoint).X))];

    /// <summary>Returns the centre of a book position in world space.</summary>
    public Vector3 GetBookPosition(int index) =>
        Vector3.Transform(books[index].LocalPositionInShelf with { Y = 0 }, Object.LocalToWorld);

    /// <summary>Returns the factor on the height of a book whose left edge is at the given local x.</summary>
    public float GetHeightMultiplier(float leftEdge) =>
        heightOverPosition.Evaluate((_widthExtend + leftEdge) / _targetWidth);

    /// <summary>Returns the viewport rectangle of the shelf's front between two local x values.</summary>
    public Rectangle GetViewportRect(float left, float right)
    {
        var front = new Bounds(new(left, -HeightExtend, -DepthExtend), new(right, HeightExtend, -DepthExtend));
        return (bookshelf?.camera ?? MainCamera.camera)?.GetViewportBounds(Object, front) ?? default;
    }

    /// <summary>Returns the viewport rectangle of the shelf's whole front.</summary>
    public Rectangle GetViewportRect() => GetViewportRect(-_widthExtend, _widthExtend);

    protected override void OnEnabled() => Setup();

    protected override void OnDisabled()
    {
        UnSetup();
        bookshelf?.RemoveShelf(this);
    }

    /// <summary>Moves the object's origin into the centre of the shelf's box, and measures the box.</summary>
    void SetUpFrame()
    {
        _baseSetup = true;
        bookshelf = Object.GetInParents<Bookshelf>();

        Object.LocalPosition += boxCollider.Centre;
        boxCollider.Centre = Vector3.Zero;

        _targetWidth = boxCollider.Size.X;
        _widthExtend = _targetWidth / 2;
        HeightExtend = boxCollider.Size.Y / 2;
        DepthExtend = boxCollider.Size.Z / 2;
    }

    void SetUpBooks()
    {
        ShelfData = shelfPartReference.ShelfData;
        if (ShelfData is null)
        {
            Log.Message("[Shelf] Did not setup shelf is not equipped.");
            return;
        }

        if (books.Count == 0) CreatePositions();
        ShelfData.onUnequiped += UnSetup;
        ShelfData.OnBookModified += OnBookModified;
    }

    void UnSetup()
    {
        if (ShelfData is null) return;

        ShelfData.onUnequiped -= UnSetup;
        ShelfData.OnBookModified -= OnBookModified;
        ShelfData = null;

        foreach (var book in books)
        {
            book.DisposeBounce();
            book.Show(bounce: false);
        }
    }

    /// <summary>Divides the shelf's width into book positions of slightly different widths.</summary>
    void CreatePositions()
    {
        float pitch = _targetWidth / Capacity;
        float variation = MathF.Min(bookWidthVariation, pitch * MaxWidthVariation);

        float left = 0;
        for (int count = 1; count <= Capacity; count++)
        {
            float right = count < Capacity ? count * pitch + Rng.Float(-variation, variation) : _targetWidth;
            books.Add(new(this, index: books.Count, leftEdge: left - _widthExtend, width: right - left));
            left = right;
        }
    }

    void OnBookModified(int index) => books[index].Show(bounce: true);

    /// <summary>Returns the position at a local x: -1 left of the shelf, and the capacity right of it.</summary>
    int GetIndexAtDistance(float x)
    {
        if (x < -_widthExtend) return -1;
        if (x > _widthExtend) return Capacity;

        foreach (var book in books)
        {
            if (book.PositionInShelf + book.Width >= x) return book.Index;
        }
        return Capacity - 1;
    }

    bool HasPosition(int index) => BooksSetup && index >= 0 && index < books.Count;
    int ClampIndex(int index) => Math.Clamp(index, 0, books.Count - 1);
    bool IsInBand(Vector3 localPoint) => MathF.Abs(localPoint.Y) <= HeightExtend;

    Vector3 ToLocal(Vector3 worldPoint)
    {
        Matrix4x4.Invert(Object.LocalToWorld, out var worldToLocal);
        return Vector3.Transform(worldPoint, worldToLocal);
    }
}
