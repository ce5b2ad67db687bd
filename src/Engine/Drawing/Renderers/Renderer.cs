namespace Engine;

/// <summary>
/// The base class of components that draw something in the 3D world. Renderers are plain data that the render passes
/// read, so the game behaves the same without a window.
/// </summary>
public abstract class Renderer : Component
{
    /// <summary>All enabled renderers, in no particular order.</summary>
    internal static readonly List<Renderer> All = [];

    int indexInAll;

    /// <summary>Optional per-renderer shader values, which override those of the materials.</summary>
    public ShaderValues? Values;

    /// <summary>
    /// Whether the renderer moves or animates and must be drawn in every frame. Time-sliced rendering refreshes static
    /// renderers only a few times per second.
    /// </summary>
    public bool IsDynamic;

    /// <summary>The renderer's materials. Its geometry is drawn once with each, in order; nulls are skipped.</summary>
    public List<Material?> Materials { get; init; } = [];

    /// <summary>The renderer's axis-aligned bounding box in world space.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether the renderer was inside the frustum of any enabled camera in the last frame.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Whether the culling that is in progress has found the renderer inside a camera's frustum.</summary>
    internal bool IsInAnyFrustum { get; set; }

    protected override void OnEnabled()
    {
        indexInAll = All.Count;
        All.Add(this);
    }

    protected override void OnDisabled()
    {
        // The last renderer takes this one's slot, which makes the removal O(1).
        All[indexInAll] = All[^1];
        All[indexInAll].indexInAll = indexInAll;
        All.RemoveAt(All.Count - 1);

        IsInAnyFrustum = false;
        CommitVisibility();
    }

    /// <summary>Makes the result of frustum culling the renderer's visibility.</summary>
    internal void CommitVisibility()
    {
        IsVisible = IsInAnyFrustum;
        IsInAnyFrustum = false;
    }
}
