using System.Numerics;

namespace Engine;

/// <summary>A part of a model that is an object of its own, so that it can be moved, with its place at rest.</summary>
/// <param name="Name">The name of the part's own model, whose pieces belong to it in turn.</param>
/// <param name="Model">The part's mesh, lamps and shadows, around its own origin.</param>
/// <param name="IsFaint">Whether the part neither casts a shadow nor shows in puddles.</param>
public sealed record ModelPiece(
    string Name, Model Model, Vector3 Position, Quaternion Rotation, Vector3 Scale, bool IsFaint);
