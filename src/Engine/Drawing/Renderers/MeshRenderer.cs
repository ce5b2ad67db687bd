namespace Engine;

/// <summary>Shows a shape where its object stands.</summary>
public sealed class MeshRenderer() : SolidRenderer(Variant.None)
{
    public override Bounds Bounds => Mesh?.Bounds.Transform(Object.ToWorld) ?? Bounds.None;

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copies)
    {
        shader.Set("toWorld", Object.ToWorld);
        mesh.Draw(copies);
    }
}
