using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The book that stands at one shelf position, with its origin at the bottom of its fore edge and its spine towards
/// +z. It has no renderer of its own: the <see cref="BookBatch"/> of its bookshelf draws it.
/// </summary>
public sealed class BookVisualization : SceneObject
{
    const float Gap = 0.003f;                   // metres between neighbouring books

    Genre genre;
    int? titleIndex;

    public BookVisualization(BookInShelf book) : base("book")
    {
        myBookInShelf = book;
        interactionInspector = new(this);
        Active = false;
        Add(interactionInspector);
    }

    public BookInShelf myBookInShelf { get; }
    public BookInShelfInteractionInspector interactionInspector { get; }
    public BookLook Look { get; private set; }

    /// <summary>Where the book stands in its shelf while nothing moves it.</summary>
    public (Vector3 Position, Quaternion Rotation) RestPose { get; private set; }

    int TitleIndex => titleIndex ??= BookSpines.GetTitleIndex(myBookInShelf.GetProfile());

    /// <summary>Gives the book the look of its title, within what is usual for its genre.</summary>
    /// <param name="heightRange">The lowest (x) and highest (y) height, in metres.</param>
    public void Apply(Genre genre, float width, Vector2 heightRange)
    {
        this.genre = genre;
        RefreshTitle();
        Look = BookVisualizationConfig.Of(genre)
            .Apply(TitleIndex, width, heightRange, 2 * myBookInShelf.shelf.DepthExtend);
    }

    /// <summary>Sets the book's resting place in its shelf, and puts it there.</summary>
    public void SetLocalPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        RestPose = (position, rotation);
        ApplyInitialLocationAndRotation();
    }

    /// <summary>Puts the book back at its resting place, at full size.</summary>
    public void ApplyInitialLocationAndRotation() => SetPose(RestPose.Position, RestPose.Rotation);

    /// <summary>Moves the book within its shelf, and has it drawn there.</summary>
    public void SetPose(Vector3 position, Quaternion rotation, float scale = 1)
    {
        LocalPosition = position;
        LocalRotation = rotation;
        LocalScale = new(scale);
        RequestRedraw();
    }

    /// <summary>Has the title on the spine looked up again, as after a change of language.</summary>
    internal void RefreshTitle()
    {
        titleIndex = null;
        RequestRedraw();
    }

    internal void RequestRedraw() => myBookInShelf.shelf.bookshelf?.Batch?.MarkDirty();

    /// <summary>Returns the book as an instance of the shared book mesh.</summary>
    /// <param name="worldToBatch">The transform into the space of the renderer that draws the instance.</param>
    internal MeshInstance ToInstance(in Matrix4x4 worldToBatch)
    {
        // The mesh has its origin at the bottom of its spine, which faces -z.
        var meshToLocal = Matrix4x4.CreateScale(Look.Size - new Vector3(Gap, 0, 0))
            * Matrix4x4.CreateTranslation(0, 0, -Look.Size.Z)
            * Matrix4x4.CreateRotationY(MathF.PI);
        var shaderData = BookSpines.GetShaderData(genre, Look.Roundness, Look.Cover, TitleIndex);
        return new(meshToLocal * LocalToWorld * worldToBatch, shaderData);
    }
}
