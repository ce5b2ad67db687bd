using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What a face is made of; the world's shader treats each kind in its own way.</summary>
public enum Surface
{
    Paint,
    /// <summary>The pale cut edge of card.</summary>
    Edge,
    /// <summary>Lamps and windows: painted by day, shining by night.</summary>
    Glow,
    /// <summary>The ground of a place; its colours come from one painted picture.</summary>
    Ground,
    /// <summary>Paint on which no snow lies.</summary>
    Plain,
    /// <summary>Added to any of the others: moves in the wind.</summary>
    Sways = 16,
}

/// <summary>One corner of a triangle, exactly as the graphics card reads it: twelve floats.</summary>
/// <param name="Uv">Its place in a picture, from 0 at the upper left to 1.</param>
/// <param name="PaintIndex">The number of a paint; what the paint looks like is up to the time of day and the season.</param>
/// <param name="Surface">A <see cref="Engine.Surface"/> as a number.</param>
/// <param name="Part">From 0 to 1, different for neighbouring parts: ink is drawn where it changes.</param>
/// <param name="Bone">The one bone that moves this corner, in skinned meshes.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv = default, float PaintIndex = 0, float Surface = 0, float Part = 0, float Bone = 0);

/// <summary>What a corner carries itself instead of being told by its renderer, so that shapes of different colours can be joined into one.</summary>
/// <param name="BaseColour">In place of _BaseColor.</param>
/// <param name="OutlineColour">In place of _OutlineBaseColor.</param>
/// <param name="OutlineThickness">In place of _OutlineThickness.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct VertexTint(Colour BaseColour, Colour OutlineColour, float OutlineThickness)
{
    public static readonly VertexTint None = new(Colour.White, Colour.Black, OpaqueRenderer.DefaultOutlineThickness);
}
