using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A piece of a texture on a flat ground: a corner and two sides of any length and direction.</summary>
/// <param name="Source">Lower left and upper right of the piece, in shares of the texture.</param>
/// <param name="Clip">Lower left and upper right of what may be seen.</param>
/// <param name="Sweep">The share that is seen of a dial, clockwise from the top; 1 is all.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct Quad(Vector2 Corner, Vector2 Across, Vector2 Up, Vector4 Source, Vector4 Clip, Vector4 Colour, float Sweep);

/// <summary>Quads on the graphics card, drawn in their order with one call for each change of texture.</summary>
sealed unsafe class QuadBuffer
{
    static readonly (int Parts, int Start)[] members = [(2, 0), (2, 8), (2, 16), (4, 24), (4, 40), (4, 56), (1, 72)];

    readonly uint layout = Gpu.Gl.GenVertexArray(), buffer = Gpu.Gl.GenBuffer();

    public void Fill(ReadOnlySpan<Quad> quads)
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, quads, BufferUsageARB.DynamicDraw);
    }

    public void Draw(int start, int count)
    {
        Gpu.Gl.BindVertexArray(layout);
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        for (uint i = 0; i < members.Length; i++)
        {
            Gpu.Gl.EnableVertexAttribArray(i);
            Gpu.Gl.VertexAttribPointer(i, members[i].Parts, VertexAttribPointerType.Float, false, (uint)sizeof(Quad), start * sizeof(Quad) + members[i].Start);
            Gpu.Gl.VertexAttribDivisor(i, 1);
        }
        Gpu.DrawBare(PrimitiveType.TriangleStrip, 4, count);
    }
}
