namespace Engine;

/// <summary>Shows a shape that hides what is behind it.</summary>
public abstract class SolidRenderer : Renderer
{
    readonly MeshKind kind;

    private protected SolidRenderer(MeshKind kind)
    {
        this.kind = kind;
        Materials = [Material.Default];
    }

    public Mesh? Mesh;
    public bool CastsShadow = true;

    internal void Draw(bool isDepthOnly)
    {
        if (Mesh is null) return;
        foreach (var material in Materials)
        {
            if (material is null) continue;
            var shader = material.Get(kind, isDepthOnly);
            shader.Use(material.Values, Values);
            DrawMesh(Mesh, shader);
        }
    }

    private protected abstract void DrawMesh(Mesh mesh, Shader shader);
}
