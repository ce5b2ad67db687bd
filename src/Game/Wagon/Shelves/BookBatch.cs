using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Draws all books of a bookshelf in one instanced draw call. The renderer is dynamic, so a book that comes or goes
/// shows at once and never invalidates the cached image of the scenery.
/// </summary>
sealed class BookBatch(Bookshelf bookshelf) : Component
{
    const float MinScale = 0.001f;              // the shader divides by an instance's scale

    // A sold book must be noticed from afar; one that the player takes back must not be in the way.
    static readonly Departure sold = new(Seconds: 1, Offset: new(0, 0.8f, -0.45f), TurnDegrees: 45, Swell: 0.6f);
    static readonly Departure takenBack = new(Seconds: 0.2f, Offset: new(0, 0.2f, -0.45f), TurnDegrees: 0, Swell: 0);

    readonly List<MeshInstance> instances = [];
    readonly List<(MeshInstance Book, double StartTime)> departures = [];
    InstancedRenderer renderer = null!;
    bool isDirty = true;

    /// <summary>Has the instances rebuilt before the next image.</summary>
    public void MarkDirty() => isDirty = true;

    /// <summary>Shows a copy of a book leaving its shelf and vanishing. Call before the book is hidden.</summary>
    public void ShowDeparture(BookVisualization book)
    {
        if (IsRunning && Matrix4x4.Invert(Object.LocalToWorld, out var worldToLocal))
            departures.Add((book.ToInstance(worldToLocal), Clock.UnscaledTime));
    }

    protected override void OnCreated()
    {
        renderer = BookSpines.CreateStockRenderer();
        Object.Add(renderer);
        LocalizationManager.onLanguageChanged += RefreshTitles;
    }

    protected override void OnDestroyed() => LocalizationManager.onLanguageChanged -= RefreshTitles;

    protected override void OnDisabled()
    {
        departures.Clear();
        MarkDirty();
    }

    protected override void OnLateUpdate() => Rebuild();

    /// <summary>Hands the books to the renderer now, if any has changed.</summary>
    public void Rebuild()
    {
        // The books' place in the batch cannot be computed while the bookshelf is scaled to nothing.
        if (!isDirty && departures.Count == 0 || !Matrix4x4.Invert(Object.LocalToWorld, out var worldToLocal)) return;

        isDirty = false;
        instances.Clear();
        for (int i = 0; i < bookshelf.Shelves.Count; i++) AddBooks(bookshelf.Shelves[i], worldToLocal);
        AddDepartures();
        renderer.SetInstances(CollectionsMarshal.AsSpan(instances));
    }

    void AddBooks(Shelf shelf, in Matrix4x4 worldToLocal)
    {
        for (int i = 0; i < shelf.BooksInShelf.Count; i++)
        {
            var book = shelf.BooksInShelf[i].Visualization;
            if (book.Active && book.LocalScale.X > MinScale) instances.Add(book.ToInstance(worldToLocal));
        }
    }

    void AddDepartures()
    {
        var departure = bookshelf.Interactable ? takenBack : sold;
        for (int i = departures.Count - 1; i >= 0; i--)
        {
            var (book, startTime) = departures[i];
            float progress = (float)(Clock.UnscaledTime - startTime) / departure.Seconds;
            if (progress < 1 - MinScale) instances.Add(departure.Apply(book, progress));
            else departures.RemoveAt(i);
        }
    }

    void RefreshTitles()
    {
        renderer.Materials[0] = BookSpines.GetStockMaterial();
        foreach (var book in Object.GetAll<BookVisualization>()) book.RefreshTitle();
    }

    /// <summary>How a book leaves its shelf: it slides out, rises, turns, and shrinks to nothing.</summary>
    /// <param name="Offset">Where the book ends, in metres from where it stood.</param>
    /// <param name="Swell">The fraction by which the book grows before it shrinks.</param>
    sealed record Departure(float Seconds, Vector3 Offset, float TurnDegrees, float Swell)
    {
        public MeshInstance Apply(MeshInstance book, float progress)
        {
            float slide = Easing.OutCubic(MathF.Min(2 * progress, 1));
            float rise = Easing.InOutQuad(progress);
            float scale = (1 + Swell * slide) * (1 - MathF.Pow(progress, 4));
            var position = book.Transform.Translation + Offset * new Vector3(0, rise, slide);

            var transform = (book.Transform with { Translation = Vector3.Zero })
                * Matrix4x4.CreateScale(scale)
                * Matrix4x4.CreateRotationY(float.DegreesToRadians(TurnDegrees * slide))
                * Matrix4x4.CreateTranslation(position);
            return book with { Transform = transform };
        }
    }
}
