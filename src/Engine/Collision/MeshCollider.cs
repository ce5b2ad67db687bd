using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The surface of a mesh as it is seen: its back lets rays pass.</summary>
public sealed class MeshCollider : Collider
{
    static readonly ConditionalWeakTable<MeshData, MeshBvh> trees = [];

    public MeshData? Mesh { get; set => SetShapeField(ref field, value); }

    public override Bounds LocalBounds => Tree is { } tree ? new(tree.Bounds.Min + Centre, tree.Bounds.Max + Centre) : Bounds.Empty;

    MeshBvh? Tree => Mesh is null ? null : trees.GetValue(Mesh, static mesh => new(mesh));

    private protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        normal = default;
        return Tree?.Raycast(origin - Centre, direction, out normal) ?? float.PositiveInfinity;
    }

    private protected override Vector3 ClosestPointLocal(Vector3 point) => Tree is { } tree ? tree.ClosestPoint(point - Centre) + Centre : Centre;
}
