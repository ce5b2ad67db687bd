using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A piece of a texture on a flat ground: a corner and two sides of any length and direction.</summary>
/// <param name="UvRect">Lower left and upper right of the piece, in shares of the texture.</param>
/// <param name="ClipRect">Lower left and upper right of what may be seen.</param>
/// <param name="RadialFill">The share that is seen of a dial, clockwise from the top; 1 is all.</param>
/// <param name="TextureIndex">Which of those of its batch.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct UIQuad(Vector2 Origin, Vector2 AxisX, Vector2 AxisY, Vector4 UvRect, Vector4 ClipRect, Vector4 Colour, float RadialFill, float TextureIndex)
{
    /// <summary>How many floats each member has.</summary>
    public static readonly int[] AttributeSizes = [2, 2, 2, 4, 4, 4, 2];
}
