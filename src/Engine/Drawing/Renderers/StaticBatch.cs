using System.Numerics;

namespace Engine;

/// <summary>
/// The result of static batching: a child object that draws the meshes of its siblings, which do not move, with one
/// draw call for each material. Their own renderers are disabled for as long as the batch exists.
/// </summary>
public sealed class StaticBatch : SceneObject
{
    const float PartOffsetStep = 0.618f;        // the golden ratio spreads part ids evenly, so the meshes stay outlined

    readonly Source[] sources;

    StaticBatch(Source[] sources) : base("batch") => this.sources = sources;

    /// <summary>Whether the batch still draws an object that has been hidden or destroyed.</summary>
    public bool IsOutdated => Array.Exists(sources, static source => !source.Renderer.Object.IsActiveInWorld);

    /// <summary>
    /// Merges the static mesh renderers below an object and on its layer, one for each material and shadow setting.
    /// </summary>
    public static StaticBatch Combine(SceneObject root)
    {
        var sources = Collect(root);
        return Attach(root, sources, Merge(sources));
    }

    /// <summary>
    /// Does what <see cref="Combine"/> does, but merges the meshes on a worker thread. Returns null if one of them can no
    /// longer be batched by then. None may move meanwhile.
    /// </summary>
    public static async Task<StaticBatch?> CombineInBackground(SceneObject root)
    {
        var sources = Collect(root);
        var merged = await Task.Run(() => Merge(sources));
        return !root.IsDestroyed && Array.TrueForAll(sources, static source => CanBatch(source.Renderer))
            ? Attach(root, sources, merged)
            : null;
    }

    /// <summary>Removes the batch and lets the single renderers draw again.</summary>
    public void Dissolve()
    {
        foreach (var source in sources)
        {
            if (source.Renderer.Exists()) source.Renderer.Enabled = true;
        }
        Destroy();
    }

    static bool CanBatch(MeshRenderer renderer) =>
        renderer is { IsRunning: true, IsDynamic: false, Mesh: not null, Values: null, Materials.Count: 1 };

    static Source[] Collect(SceneObject root) => Matrix4x4.Invert(root.LocalToWorld, out var worldToRoot)
        ?
        [
            .. from renderer in root.GetAll<MeshRenderer>()
               where CanBatch(renderer) && renderer.Object.Layer == root.Layer
               select new Source(renderer, renderer.Mesh!.Data, renderer.Object.LocalToWorld * worldToRoot),
        ]
        : [];

    static List<MeshRenderer> Merge(Source[] sources)
    {
        var merged = new List<MeshRenderer>();
        var batches = sources.GroupBy(
            static source => (Material: source.Renderer.Materials[0], source.Renderer.CastsShadow));
        foreach (var batch in batches)
        {
            var data = new MeshData();
            foreach (var (i, source) in batch.Index()) data.Add(source.Data, source.ToRoot, i * PartOffsetStep);

            var (material, castsShadow) = batch.Key;
            merged.Add(new()
            {
                Mesh = new(MeshSplitter.SortFrontToBack(data)), Materials = [material], CastsShadow = castsShadow,
            });
        }
        return merged;
    }

    static StaticBatch Attach(SceneObject root, Source[] sources, List<MeshRenderer> merged)
    {
        foreach (var source in sources) source.Renderer.Enabled = false;
        return root.Add(new StaticBatch(sources) { Components = merged });
    }

    /// <summary>A renderer that is part of a batch.</summary>
    /// <param name="ToRoot">The matrix from the mesh's space to that of the batch.</param>
    sealed record Source(MeshRenderer Renderer, MeshData Data, Matrix4x4 ToRoot);
}
