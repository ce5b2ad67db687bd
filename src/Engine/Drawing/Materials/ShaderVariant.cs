namespace Engine;

/// <summary>
/// Flags that select a shader permutation by the kind of geometry and the render pass. Each flag becomes a GLSL define
/// with the same name in capitals.
/// </summary>
[Flags]
enum ShaderVariant
{
    None = 0,

    /// <summary>The shader variant for skinning: each vertex follows one bone.</summary>
    Skinned = 1,

    /// <summary>
    /// The shader variant for GPU instancing: each instance has its own transform and palette colour.
    /// </summary>
    Instanced = 2,

    /// <summary>The shader variant for the alpha-blended quads of sprites, lines and particles.</summary>
    Transparent = 4,

    /// <summary>The shader variant for meshes that store a tint colour and outline settings in each vertex.</summary>
    Tinted = 8,

    /// <summary>The shader variant that writes only depth, as for a shadow map.</summary>
    Depth = 16,

    /// <summary>
    /// The shader variant that renders a height map from above, which tells where roofs keep off rain and snow.
    /// </summary>
    TopDown = 32,

    /// <summary>The shader variant that draws a thick outline as an inverted hull.</summary>
    Rim = 64,

    /// <summary>The shader variant for the planar reflection, which clips geometry below the ground.</summary>
    Reflected = 128,
}
