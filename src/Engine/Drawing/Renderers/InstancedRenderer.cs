using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Shows the same shape many times at once, for the price of one: books, leaves, stones.</summary>
public sealed class InstancedRenderer() : OpaqueRenderer(ShaderVariant.Instanced)
{
    readonly List<MeshInstance> things = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    Mesh? laidOut;
    Bounds bounds = Bounds.Empty;
    bool isChanged;

    public IReadOnlyList<MeshInstance> Instances => things;
    public override Bounds Bounds => bounds.Transform(Object.LocalToWorld);

    public void SetInstances(ReadOnlySpan<MeshInstance> all)
    {
        things.Clear();
        things.AddRange(all);
        isChanged = true;
        bounds = Bounds.Empty;
        foreach (ref readonly var one in all) bounds = bounds.Including(Mesh!.Bounds.Transform(one.Transform));
    }

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copies)
    {
        if (things.Count == 0) return;
        if (isChanged) buffer.Upload<MeshInstance>(CollectionsMarshal.AsSpan(things));
        isChanged = false;
        mesh.EnsureUploaded();
        if (laidOut != mesh) LayOut(mesh);
        shader.Set("toWorld", Object.LocalToWorld);
        layout.Bind();
        Gpu.DrawIndexed(mesh.Data.Indices.Count, things.Count);
    }

    void LayOut(Mesh mesh)
    {
        laidOut = mesh;
        mesh.AddAttributesTo(layout);
        layout.SetAttributes(buffer, 4, [4, 4, 4, 4, 4], forEachInstance: true);
    }
}
