using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The base class of renderers for opaque meshes, which write depth and get ink outlines.</summary>
public abstract class OpaqueRenderer : Renderer
{
    /// <summary>
    /// The value of the _OutlineThickness uniform that gives an object the normal ink outline. A greater thickness adds
    /// a rim around the object in its own _OutlineBaseColor.
    /// </summary>
    public const float DefaultOutlineThickness = 0.1f;

    const int DilationCopyCount = 8;            // opaque.vert offsets each copy in another direction

    readonly ShaderVariant geometryVariant;

    public Mesh? Mesh;
    public bool CastsShadow = true;

    /// <summary>Whether puddles and ponds show the object.</summary>
    public bool IsReflected = true;

    private protected OpaqueRenderer(ShaderVariant geometryVariant)
    {
        this.geometryVariant = geometryVariant;
        Materials = [Material.Default];
    }

    /// <summary>Draws the renderer's mesh with each of its materials, in the shader variant of a render pass.</summary>
    internal void Draw(ShaderVariant passVariant)
    {
        if (Mesh is null) return;

        // Skinned and instanced meshes are people and small things, which give no shelter from the weather.
        bool isTopDown = (passVariant & ShaderVariant.TopDown) != 0;
        if (isTopDown && geometryVariant is not ShaderVariant.None) return;

        var variant = geometryVariant | passVariant;
        if (Mesh.Data.Tints.Count > 0) variant |= ShaderVariant.Tinted;
        bool canHaveRim = passVariant is ShaderVariant.None && geometryVariant is not ShaderVariant.Instanced;

        foreach (var material in Materials)
        {
            if (material is null) continue;

            bool isInflated = isTopDown && GetFloat("_Inflation", material) > 0;
            var shader = material.Use(variant, Values);
            DrawMesh(Mesh, shader, isInflated ? DilationCopyCount + 1 : 1);
            if (canHaveRim && HasRim(Mesh, material)) DrawRim(Mesh, material, variant);
        }
    }

    /// <summary>Issues the draw call for a mesh with a shader that is already bound.</summary>
    /// <param name="copyCount">The number of instances, which the vertex shader offsets to dilate the shape.</param>
    private protected abstract void DrawMesh(Mesh mesh, Shader shader, int copyCount);

    // An inverted hull: only back faces are drawn, so the rim lies behind the mesh itself.
    void DrawRim(Mesh mesh, Material material, ShaderVariant variant)
    {
        Gpu.Gl.CullFace(TriangleFace.Front);
        DrawMesh(mesh, material.Use(variant | ShaderVariant.Rim, Values), DilationCopyCount);
        Gpu.Gl.CullFace(TriangleFace.Back);
    }

    bool HasRim(Mesh mesh, Material material) =>
        mesh.MaxOutlineThickness > DefaultOutlineThickness
        || GetFloat("_OutlineThickness", material) > DefaultOutlineThickness;

    float GetFloat(string name, Material material) =>
        ShaderValues.Find(name, material.Values, Values) is { Floats: [var value, ..] } ? value : 0;
}
