using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A vertex colour with outline settings. Storing these per vertex instead of in uniforms lets differently coloured
/// meshes be batched into one.
/// </summary>
/// <param name="BaseColour">Multiplies the paint, as _BaseColor does.</param>
/// <param name="OutlineColour">Replaces _OutlineBaseColor in the rim.</param>
/// <param name="OutlineThickness">Replaces _OutlineThickness.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct VertexTint(Colour BaseColour, Colour OutlineColour, float OutlineThickness)
{
    /// <summary>The neutral vertex tint: white, with the default ink outline.</summary>
    public static readonly VertexTint None = new(Colour.White, Colour.Black, OpaqueRenderer.DefaultOutlineThickness);
}
