using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The GPU data of one proxy shape: its geometry, and a capped cone that holds its shadow. See proxy-shadow.glsl.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
struct ProxyShadowEntry
{
    /// <summary>The tip of the cone in world space. The cone widens in the direction of the light.</summary>
    public Vector3 ConePosition;

    /// <summary>The distances from the cone's tip to its far and its near end, with its spread in between.</summary>
    public float ConeLength, ConeSpread, ConeStart;

    /// <summary>
    /// The shape. A sphere has its centre and radius in the first row; a capsule also has its other end in the second.
    /// A box has the matrix from world to local space, with its half size in the last column. The last element is the
    /// <see cref="ProxyShadowKind"/>.
    /// </summary>
    public Matrix4x4 Shape;

    /// <summary>X: the bias in metres. Y: the distance at which the shadow has faded away.</summary>
    public Vector3 Distances;

    public Vector3 Color;

    /// <summary>Sets the capped cone around a shape's shadow, from the shape's centre.</summary>
    public void SetCone(Vector3 centre, Vector3 direction, float distance, float start, float length, float spread)
    {
        ConePosition = centre - direction * distance;
        ConeStart = start;
        ConeLength = length;
        ConeSpread = spread;
    }
}

/// <summary>The kinds of proxy shapes that the shaders can draw, by their number there.</summary>
enum ProxyShadowKind { Sphere = 1, Capsule = 2, Box = 3, CheapBox = 4 }
