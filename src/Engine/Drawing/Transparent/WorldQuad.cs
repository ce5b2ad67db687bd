using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A flat rectangle anywhere in the world: a corner and two sides, and the part of a texture that it shows.</summary>
/// <param name="UvRect">Lower left and upper right of that part, in shares of the texture.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct WorldQuad(Vector3 Origin, Vector3 AxisX, Vector3 AxisY, Vector4 UvRect, Colour Colour)
{
    /// <summary>All of a picture, whose first row is its uppermost.</summary>
    public static readonly Vector4 FullUvRect = new(0, 1, 1, 0);

    /// <summary>How many floats each member has.</summary>
    public static readonly int[] AttributeSizes = [3, 3, 3, 4, 4];
}
