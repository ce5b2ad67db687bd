using System.Numerics;

namespace Engine;

/// <summary>Static batching: merges meshes that never move into one mesh per material, to save draw calls.</summary>
public static class StaticBatcher
{
    const float PartOffsetStep = 0.618f;        // the golden ratio spreads part ids evenly, so the meshes stay outlined

    /// <summary>
    /// Merges the static mesh renderers below an object and on its layer into new renderers on that object, one for
    /// each material and shadow setting. The original renderers are disabled.
    /// </summary>
    public static void Combine(SceneObject root)
    {
        if (!Matrix4x4.Invert(root.LocalToWorld, out var worldToRoot)) return;

        var batches = root.GetAll<MeshRenderer>()
            .Where(renderer => CanBatch(renderer) && renderer.Object.Layer == root.Layer)
            .GroupBy(static renderer => (Material: renderer.Materials[0], renderer.CastsShadow))
            .ToList();

        foreach (var batch in batches)
        {
            var merged = new MeshData();
            foreach (var (i, renderer) in batch.Index())
            {
                merged.Add(renderer.Mesh!.Data, renderer.Object.LocalToWorld * worldToRoot, i * PartOffsetStep);
                renderer.Enabled = false;
            }

            var (material, castsShadow) = batch.Key;
            root.Add(new MeshRenderer { Mesh = new(merged), Materials = [material], CastsShadow = castsShadow });
        }
    }

    static bool CanBatch(MeshRenderer renderer) =>
        renderer is { IsRunning: true, IsDynamic: false, Mesh: not null, Values: null, Materials.Count: 1 };
}
