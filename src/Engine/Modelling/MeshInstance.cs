using System.Numerics;

namespace Engine;

/// <summary>The per-instance data of one copy of a mesh that is drawn with GPU instancing.</summary>
/// <param name="ShaderData">Four numbers for the instance's shader, which defines their meaning.</param>
public readonly record struct MeshInstance(Matrix4x4 Transform, Vector4 ShaderData);
