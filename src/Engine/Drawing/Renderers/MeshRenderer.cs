namespace Engine;

/// <summary>Draws one rigid, opaque mesh with its object's transform.</summary>
public sealed class MeshRenderer() : OpaqueRenderer(ShaderVariant.None)
{
    public override Bounds Bounds => Mesh?.Bounds.Transform(Object.LocalToWorld) ?? Bounds.Empty;

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copyCount)
    {
        shader.Set("objectToWorld", Object.LocalToWorld);
        mesh.Draw(copyCount);
    }
}
