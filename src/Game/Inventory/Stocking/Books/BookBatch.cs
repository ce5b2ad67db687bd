using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Game;

/// <summary>
/// Draws all books of a bookshelf in one instanced draw call. The renderer is dynamic, so a book that comes or goes
/// shows at once and never invalidates the cached image of the scenery.
/// </summary>
sealed class BookBatch(Bookshelf bookshelf) : Component
{
    // A sold book leaves slowly enough to be noticed from afar; one that the player takes back must not be in the way.
    const float SoldSeconds = 0.7f, TakenBackSeconds = 0.2f;
    const float PullDistance = 0.45f, RiseDistance = 0.3f;      // metres
    const float MinScale = 0.001f;                              // the shader divides by an instance's scale

    readonly List<MeshInstance> instances = [];
    readonly List<(MeshInstance Book, double StartTime)> departures = [];
    InstancedRenderer renderer = null!;
    bool isDirty = true;

    /// <summary>Has the instances rebuilt before the next image.</summary>
    public void MarkDirty() => isDirty = true;

    /// <summary>Shows a copy of a book sliding out of its shelf and vanishing. Call before the book is hidden.</summary>
    public void ShowDeparture(BookVisualization book)
    {
        if (IsRunning) departures.Add((book.ToInstance(GetWorldToLocal()), Clock.UnscaledTime));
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

    protected override void OnLateUpdate()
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
        float seconds = bookshelf.Interactable ? TakenBackSeconds : SoldSeconds;
        for (int i = departures.Count - 1; i >= 0; i--)
        {
            var (book, startTime) = departures[i];
            float progress = MathF.Min((float)(Clock.UnscaledTime - startTime) / seconds, 1);
            float scale = 1 - Easing.InCubic(progress);
            if (scale <= MinScale)
            {
                departures.RemoveAt(i);
                continue;
            }

            var offset = new Vector3(0, RiseDistance * Easing.InQuad(progress), -PullDistance * Easing.OutCubic(progress));
            var transform = Matrix4x4.CreateScale(scale) * book.Transform * Matrix4x4.CreateTranslation(offset);
            instances.Add(book with { Transform = transform });
        }
    }

    void RefreshTitles()
    {
        renderer.Materials[0] = BookSpines.GetStockMaterial();
        foreach (var book in Object.GetAll<BookVisualization>()) book.RefreshTitle();
    }

    Matrix4x4 GetWorldToLocal()
    {
        Matrix4x4.Invert(Object.LocalToWorld, out var worldToLocal);
        return worldToLocal;
    }
}
