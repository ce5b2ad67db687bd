using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A piece of a texture on a flat ground: a corner and two sides of any length and direction.</summary>
/// <param name="Source">Lower left and upper right of the piece, in shares of the texture.</param>
/// <param name="Clip">Lower left and upper right of what may be seen.</param>
/// <param name="Sweep">The share that is seen of a dial, clockwise from the top; 1 is all.</param>
/// <param name="Texture">Which of those of its batch.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct Quad(Vector2 Corner, Vector2 Across, Vector2 Up, Vector4 Source, Vector4 Clip, Vector4 Colour, float Sweep, float Texture)
{
    /// <summary>How many floats each member has.</summary>
    public static readonly int[] Layout = [2, 2, 2, 4, 4, 4, 2];
}
