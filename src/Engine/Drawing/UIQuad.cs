using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The GPU instance data of one textured UI quad: a corner and two edge vectors on a canvas.</summary>
/// <param name="UvRect">The texture coordinates of the bottom left and top right corner.</param>
/// <param name="ClipRect">The bottom left and top right corner of the area in which the quad is visible.</param>
/// <param name="RadialFill">The visible fraction of the quad, clockwise from the top; 1 shows all of it.</param>
/// <param name="TextureIndex">Which of its batch's textures the quad samples.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct UIQuad(
    Vector2 Origin,
    Vector2 AxisX,
    Vector2 AxisY,
    Vector4 UvRect,
    Vector4 ClipRect,
    Vector4 Colour,
    float RadialFill,
    float TextureIndex)
{
    /// <summary>The number of floats in each vertex attribute of a UI quad.</summary>
    public static readonly int[] AttributeSizes = [2, 2, 2, 4, 4, 4, 2];
}
