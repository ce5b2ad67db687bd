namespace Engine;

/// <summary>Shows a shape where its object stands.</summary>
public sealed class MeshRenderer() : OpaqueRenderer(ShaderVariant.None)
{
    public override Bounds Bounds => Mesh?.Bounds.Transform(Object.LocalToWorld) ?? Bounds.Empty;

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copies)
    {
        shader.Set("toWorld", Object.LocalToWorld);
        mesh.Draw(copies);
    }
}
