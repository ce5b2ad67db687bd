using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Groups the shelves below its object: keeps them in order of height, passes painting on to all of them, and has
/// their books drawn.
/// </summary>
public sealed class Bookshelf : Component
{
    readonly List<Shelf> shelves = [];

    /// <summary>The camera through which the player sees the shelves, or null for the main camera.</summary>
    public Camera? camera;

    PoolProvider<PaintSparkle>? sparkles;

    /// <summary>Whether the player may change the books on the shelves.</summary>
    public bool Interactable { get; init; }

    /// <summary>The enabled shelves, from the lowest to the highest.</summary>
    public IReadOnlyList<Shelf> Shelves => shelves;

    /// <summary>The component that draws all books of the shelves, or null without a window.</summary>
    internal BookBatch? Batch { get; private set; }

    /// <summary>Lists a shelf, in front of those of its height. Does nothing if it is listed already.</summary>
    public void AddShelf(Shelf shelf)
    {
        if (shelves.Contains(shelf)) return;

        int index = shelves.FindIndex(other => other.Height >= shelf.Height);
        shelves.Insert(index < 0 ? shelves.Count : index, shelf);
    }

    public void RemoveShelf(Shelf shelf) => shelves.Remove(shelf);

    /// <inheritdoc cref="Shelf.StartChangingBooks"/>
    public void StartChangingBooks(Vector3 worldPoint, bool remove)
    {
        // The stroke begins on all shelves first, or a later shelf would forget that an earlier one has failed.
        var first = GetBookInShelfAt(worldPoint);
        foreach (var shelf in shelves) shelf.BeginStroke(worldPoint, first);
        ContinueChangingBooks(worldPoint, remove);
    }

    /// <inheritdoc cref="Shelf.ContinueChangingBooks"/>
    public void ContinueChangingBooks(Vector3 worldPoint, bool remove)
    {
        foreach (var shelf in shelves) shelf.ContinueChangingBooks(worldPoint, remove);
    }

    /// <summary>Starts a flood fill of the run of equal positions at a world point.</summary>
    public void Fill(Vector3 worldPoint, bool remove)
    {
        foreach (var shelf in shelves) StartCoroutine(shelf.Fill(worldPoint, remove));
    }

    /// <summary>Returns the book position at a world point, or null. The point's depth does not matter.</summary>
    public BookInShelf? GetBookInShelfAt(Vector3 worldPoint)
    {
        foreach (var shelf in shelves)
        {
            if (shelf.GetBookAtPosition(worldPoint) is { } book) return book;
        }
        return null;
    }

    /// <summary>
    /// Finds the world point at which the ray through a screen point meets the plane of the shelves. Fails if the ray
    /// runs along the plane or away from it.
    /// </summary>
    /// <param name="screenPoint">In pixels from the bottom left of the window.</param>
    /// <param name="planeOffset">The plane's distance from the bookshelf's object along its forward axis.</param>
    public bool TryGetWorldPoint(Vector2 screenPoint, float planeOffset, out Vector3 worldPoint)
    {
        worldPoint = default;
        if ((camera ?? MainCamera.camera)?.ViewportToRay(screenPoint / Screen.Size) is not { } ray) return false;

        var normal = Object.Forward;
        float distance = (Vector3.Dot(Object.Position - ray.Origin, normal) + planeOffset)
            / Vector3.Dot(ray.Direction, normal);
        worldPoint = ray.Origin + ray.Direction * distance;
        return float.IsFinite(distance) && distance > 0;
    }

    /// <summary>Returns the first listed shelf and its first position. Each is null if there is none.</summary>
    public (Shelf? Shelf, BookInShelf? Book) GetStartBook() =>
        shelves is [var first, ..] ? (first, first.BooksInShelf is [var book, ..] ? book : null) : default;

    /// <summary>Returns the shelf listed after another. The last and an unlisted one give the first.</summary>
    public Shelf? GetNextShelf(Shelf shelf) =>
        shelves.Count > 0 ? shelves[(shelves.IndexOf(shelf) + 1) % shelves.Count] : null;

    /// <summary>Returns the shelf listed before another. The first and an unlisted one give the last.</summary>
    public Shelf? GetPreviousShelf(Shelf shelf) =>
        shelves.IndexOf(shelf) is > 0 and var index ? shelves[index - 1] : shelves.LastOrDefault();

    /// <summary>Returns whether an object carries one of the listed shelves.</summary>
    public bool IsShelf(SceneObject sceneObject) => sceneObject.Get<Shelf>() is { } shelf && shelves.Contains(shelf);

    /// <summary>Shows a sparkle at a world point where a position was painted.</summary>
    internal void ShowEffect(Vector3 worldPoint) => sparkles?.Get().Position = worldPoint;

    protected override void OnCreated()
    {
        if (!Window.IsOpen) return;

        Batch = new(this);
        Object.Add(Batch);
        if (!Interactable) return;

        sparkles = new(Object, static () => new());
        sparkles.GetAmountAndReset(PaintSparkle.PoolSize);
    }
}
