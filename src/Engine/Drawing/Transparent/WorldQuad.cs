using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The GPU instance data of one textured quad in world space: a corner and two edge vectors.</summary>
/// <param name="UvRect">The texture coordinates of the bottom left and top right corner.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct WorldQuad(Vector3 Origin, Vector3 AxisX, Vector3 AxisY, Vector4 UvRect, Colour Colour)
{
    /// <summary>The UV rectangle that shows a whole texture upright, given that its first row is the top.</summary>
    public static readonly Vector4 FullUvRect = new(0, 1, 1, 0);

    /// <summary>The number of floats in each vertex attribute of a world-space quad.</summary>
    public static readonly int[] AttributeSizes = [3, 3, 3, 4, 4];
}
