using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A flat rectangle anywhere in the world: a corner and two sides, and the part of a texture that it shows.</summary>
/// <param name="Source">Lower left and upper right of that part, in shares of the texture.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct FlatPiece(Vector3 Corner, Vector3 Across, Vector3 Up, Vector4 Source, Colour Colour)
{
    /// <summary>All of a picture, whose first row is its uppermost.</summary>
    public static readonly Vector4 All = new(0, 1, 1, 0);

    /// <summary>How many floats each member has.</summary>
    public static readonly int[] Layout = [3, 3, 3, 4, 4];
}
