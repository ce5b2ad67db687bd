using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A mesh vertex in the layout that the GPU reads: twelve floats.</summary>
/// <param name="Uv">The texture coordinates, from (0, 0) at the top left to (1, 1).</param>
/// <param name="PaintIndex">The index of the vertex's colour in the <see cref="PaintPalette"/>.</param>
/// <param name="Surface">The numeric value of an <see cref="Engine.Surface"/>.</param>
/// <param name="Part">A part id from 0 to 1. An ink outline is drawn where neighbouring pixels differ in it.</param>
/// <param name="Bone">The index of the one bone that moves the vertex in a skinned mesh.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(
    Vector3 Position,
    Vector3 Normal,
    Vector2 Uv = default,
    float PaintIndex = 0,
    float Surface = 0,
    float Part = 0,
    float Bone = 0);
