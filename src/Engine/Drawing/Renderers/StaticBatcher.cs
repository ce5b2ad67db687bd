using System.Numerics;

namespace Engine;

/// <summary>Many things that stand still are drawn faster as one.</summary>
public static class StaticBatcher
{
    /// <summary>Joins all still meshes below an object, and on its layer, that look alike. Their own renderers are switched off.</summary>
    public static void Combine(SceneObject root)
    {
        if (!Matrix4x4.Invert(root.LocalToWorld, out var toRoot)) return;
        foreach (var alike in root.GetAll<MeshRenderer>().Where(renderer => CanJoin(renderer) && renderer.Object.Layer == root.Layer)
                     .GroupBy(renderer => (renderer.Materials[0], renderer.CastsShadow)).ToList())
        {
            var joined = new MeshData();
            foreach (var (i, renderer) in alike.Index())
            {
                joined.Add(renderer.Mesh!.Data, renderer.Object.LocalToWorld * toRoot, part: i * 0.618f);
                renderer.Enabled = false;
            }
            root.Add(new MeshRenderer { Mesh = new(joined), Materials = [alike.Key.Item1], CastsShadow = alike.Key.CastsShadow });
        }
    }

    static bool CanJoin(MeshRenderer renderer) => renderer is { IsRunning: true, IsDynamic: false, Mesh: not null, Values: null, Materials.Count: 1 };
}
