using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Shows a shape that hides what is behind it.</summary>
public abstract class OpaqueRenderer : Renderer
{
    /// <summary>The _OutlineThickness of the ink that all things share. What a thing has beyond it is a rim in its own _OutlineBaseColor.</summary>
    public const float DefaultOutlineThickness = 0.1f;

    const int CopiesAround = 8;                 // each a little off in another direction; the shader knows this number

    readonly ShaderVariant kind;

    private protected OpaqueRenderer(ShaderVariant kind)
    {
        this.kind = kind;
        Materials = [Material.Default];
    }

    public Mesh? Mesh;
    public bool CastsShadow = true;

    internal void Draw(ShaderVariant purpose)
    {
        if (Mesh is null || (purpose & ShaderVariant.FromAbove) != 0 && kind is not ShaderVariant.None) return;       // neither figures nor small things are roofs
        var variant = kind | purpose | (Mesh.Data.Tints.Count > 0 ? ShaderVariant.Dyed : 0);
        foreach (var material in Materials)
        {
            if (material is null) continue;
            DrawMesh(Mesh, material.Use(variant, Values), (purpose & ShaderVariant.FromAbove) != 0 && ValueOf("_Inflation", material) > 0 ? CopiesAround + 1 : 1);
            if (purpose != ShaderVariant.None || kind == ShaderVariant.Instanced || !HasRim(Mesh, material)) continue;
            Gpu.Gl.CullFace(TriangleFace.Front);                // the far side lies behind the thing itself
            DrawMesh(Mesh, material.Use(variant | ShaderVariant.Rim, Values), CopiesAround);
            Gpu.Gl.CullFace(TriangleFace.Back);
        }
    }

    private protected abstract void DrawMesh(Mesh mesh, Shader shader, int copies);

    bool HasRim(Mesh mesh, Material material) => mesh.MaxOutlineThickness > DefaultOutlineThickness || ValueOf("_OutlineThickness", material) > DefaultOutlineThickness;
    float ValueOf(string name, Material material) => ShaderValues.Find(name, material.Values, Values) is { Numbers: [var value, ..] } ? value : 0;
}
