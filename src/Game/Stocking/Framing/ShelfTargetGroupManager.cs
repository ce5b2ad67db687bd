using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Keeps a box around the shelves that the stocking camera must show, widened by margins, a minimum size and the shelf
/// cursor. Markers at the box's corners and centre give a camera rig something to frame. Sizes are in metres.
/// </summary>
public sealed class ShelfTargetGroupManager : Component
{
    static readonly List<Shelf> queuedShelves = [];
    static readonly List<ShelfTargetGroupManager> activeManagers = [];

    public DynamicFloat minWidth = 0, minHeight = 0, minDepth = 0;
    public DynamicFloat marginLeft = 1, marginRight = 0.5f, marginTop = 0, marginBottom = 0;
    public DynamicFloat cursorMarginLeft = 1, cursorMarginRight = 0.5f, cursorMarginTop = 0, cursorMarginBottom = 0;

    /// <summary>Whether the cursor counts as being at half the box's height, so that it only widens the box.</summary>
    public bool centerCursorYPosition = true;

    /// <summary>An optional object that the box includes, with the cursor margins around it.</summary>
    public SceneObject? cursor;

    /// <summary>Optional markers, which are kept at the box's two extreme corners and at its centre.</summary>
    public SceneObject? minPoint, maxPoint, cursorImposter;

    WatchedVector minSize = null!, lowerMargin = null!, upperMargin = null!;
    WatchedVector lowerCursorMargin = null!, upperCursorMargin = null!;
    Bounds rawBounds;
    bool dirtyBounds;

    /// <summary>The framed box in world space, as of the last late update.</summary>
    public Bounds currentBounds { get; private set; }

    /// <summary>Includes a shelf in the box of every manager, also of those that are enabled later.</summary>
    public static void AddShelf(Shelf shelf)
    {
        if (!queuedShelves.Contains(shelf)) queuedShelves.Add(shelf);
        foreach (var manager in activeManagers) manager.MarkDirty();
    }

    public static void RemoveShelf(Shelf shelf)
    {
        queuedShelves.Remove(shelf);
        foreach (var manager in activeManagers) manager.MarkDirty();
    }

    /// <summary>Has the shelves measured again in the next late update.</summary>
    public void MarkDirty() => dirtyBounds = true;

    protected override void OnEnabled()
    {
        minSize = new(minWidth, minHeight, minDepth);
        lowerMargin = new(marginLeft, marginBottom, 0);
        upperMargin = new(marginRight, marginTop, 0);
        lowerCursorMargin = new(cursorMarginLeft, cursorMarginBottom, 0);
        upperCursorMargin = new(cursorMarginRight, cursorMarginTop, 0);

        activeManagers.Add(this);
        MarkDirty();
    }

    protected override void OnDisabled()
    {
        activeManagers.Remove(this);
        WatchedVector[] watched = [minSize, lowerMargin, upperMargin, lowerCursorMargin, upperCursorMargin];
        foreach (var vector in watched) vector.StopWatching();
    }

    protected override void OnLateUpdate()
    {
        if (dirtyBounds) MeasureShelves();

        var centre = rawBounds.Centre;
        var box = new Bounds(centre - minSize.Value / 2, centre + minSize.Value / 2)
            .Including(rawBounds.Min - lowerMargin.Value)
            .Including(rawBounds.Max + upperMargin.Value);

        if (cursor is not null)
        {
            var point = centerCursorYPosition ? cursor.Position with { Y = box.Centre.Y } : cursor.Position;
            box = box.Including(point + upperCursorMargin.Value).Including(point - lowerCursorMargin.Value);
        }

        currentBounds = box;
        cursorImposter?.Position = box.Centre;
        minPoint?.Position = box.Min;
        maxPoint?.Position = box.Max;
    }

    void MeasureShelves()
    {
        dirtyBounds = false;
        rawBounds = default;                    // includes the world's origin, and with it the floor
        foreach (var shelf in queuedShelves) rawBounds = rawBounds.Including(shelf.WorldBounds);
    }

    /// <summary>A vector whose components follow three numbers that are computed from the game's state.</summary>
    sealed class WatchedVector(DynamicFloat x, DynamicFloat y, DynamicFloat z)
    {
        readonly SetupUpdatable<float>[] components = [x.Setup(null), y.Setup(null), z.Setup(null)];

        public Vector3 Value => new(components[0], components[1], components[2]);

        public void StopWatching()
        {
            foreach (var component in components) component.Dispose();
        }
    }
}
