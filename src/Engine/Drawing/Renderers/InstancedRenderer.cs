using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Shows the same shape many times at once, for the price of one: books, leaves, stones.</summary>
public sealed class InstancedRenderer() : SolidRenderer(Variant.Instanced)
{
    readonly List<Thing> things = [];
    readonly GpuBuffer buffer = new();
    readonly VertexLayout layout = new();
    Mesh? laidOut;
    Bounds bounds = Bounds.None;
    bool isChanged;

    public IReadOnlyList<Thing> Things => things;
    public override Bounds Bounds => bounds.Transform(Object.ToWorld);

    public void Show(ReadOnlySpan<Thing> all)
    {
        things.Clear();
        things.AddRange(all);
        isChanged = true;
        bounds = Bounds.None;
        foreach (ref readonly var one in all) bounds = bounds.With(Mesh!.Bounds.Transform(one.Place));
    }

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copies)
    {
        if (things.Count == 0) return;
        if (isChanged) buffer.Fill<Thing>(CollectionsMarshal.AsSpan(things));
        isChanged = false;
        mesh.Prepare();
        if (laidOut != mesh) LayOut(mesh);
        shader.Set("toWorld", Object.ToWorld);
        layout.Use();
        Gpu.DrawIndexed(mesh.Data.Indices.Count, things.Count);
    }

    void LayOut(Mesh mesh)
    {
        laidOut = mesh;
        mesh.AddTo(layout);
        layout.Add(buffer, 4, [4, 4, 4, 4, 4], forEachInstance: true);
    }
}
