using System.Numerics;

namespace Engine;

/// <summary>A light that a recipe hangs up.</summary>
/// <param name="Range">How far it lights what is around it, in metres; 0 for one that only glows.</param>
/// <param name="Facing">The half of the world it shines into, or nothing for all of it.</param>
/// <param name="HaloSize">The size of the glow around it.</param>
/// <param name="DayIntensity">How strongly it burns by daylight, from 0 to 1.</param>
/// <param name="GlowPartId">The part that shines with it: no two lamps are lit in the same moment of the evening.</param>
public readonly record struct Lamp(Vector3 Position, float Range, int Paint, Vector3 Facing, float HaloSize, float DayIntensity, float GlowPartId = 0)
{
    /// <summary>How strongly it burns, as the shader of glowing surfaces has it too.</summary>
    public float IntensityAt(float night)
    {
        float share = Math.Clamp((night - GlowPartId * 0.6f) / 0.3f, 0, 1);
        return MathF.Max(DayIntensity, night * share * share * (3 - 2 * share));
    }
}

/// <summary>A soft dark spot on the ground under a thing.</summary>
/// <param name="Yaw">In radians, to the right seen from above.</param>
public readonly record struct BlobShadow(Vector3 Position, Vector2 Radius, float Yaw);

/// <summary>One of many things that share a mesh and are drawn together.</summary>
/// <param name="ShaderData">Four numbers for the shader; what they mean is up to the kind of thing.</param>
public readonly record struct MeshInstance(Matrix4x4 Transform, Vector4 ShaderData);

/// <summary>What a recipe becomes: one mesh, and all that is drawn in another way.</summary>
public sealed class Model
{
    public MeshData Mesh { get; } = new();
    public List<Lamp> Lamps { get; } = [];
    public List<BlobShadow> BlobShadows { get; } = [];
    /// <summary>By the kind of thing, which only the game knows.</summary>
    public Dictionary<string, List<MeshInstance>> Instances { get; } = [];
}
