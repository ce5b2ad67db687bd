using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Draws many copies of one mesh, such as books, in a single draw call by GPU instancing.</summary>
public sealed class InstancedRenderer() : OpaqueRenderer(ShaderVariant.Instanced)
{
    const uint FirstInstanceAttribute = 4;      // see opaque.vert

    readonly List<MeshInstance> instances = [];
    readonly GpuBuffer instanceBuffer = new();
    readonly VertexLayout layout = new();
    Mesh? meshInLayout;
    Bounds localBounds = Bounds.Empty;
    bool isBufferDirty;

    public IReadOnlyList<MeshInstance> Instances => instances;
    public override Bounds Bounds => localBounds.Transform(Object.LocalToWorld);

    /// <summary>Replaces all instances, whose transforms are in the object's local space. Set the mesh first.</summary>
    public void SetInstances(ReadOnlySpan<MeshInstance> newInstances)
    {
        instances.Clear();
        instances.AddRange(newInstances);
        isBufferDirty = true;

        localBounds = Bounds.Empty;
        foreach (ref readonly var instance in newInstances)
            localBounds = localBounds.Including(Mesh!.Bounds.Transform(instance.Transform));
    }

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copyCount)
    {
        if (instances.Count == 0) return;

        if (isBufferDirty) instanceBuffer.Upload<MeshInstance>(CollectionsMarshal.AsSpan(instances));
        isBufferDirty = false;
        mesh.EnsureUploaded();
        if (meshInLayout != mesh) SetUpLayout(mesh);

        shader.Set("objectToWorld", Object.LocalToWorld);
        layout.Bind();
        Gpu.DrawIndexed(mesh.Data.Indices.Count, instances.Count);
    }

    void SetUpLayout(Mesh mesh)
    {
        meshInLayout = mesh;
        mesh.AddAttributesTo(layout);
        layout.SetAttributes(instanceBuffer, FirstInstanceAttribute, [4, 4, 4, 4, 4], isPerInstance: true);
    }
}
