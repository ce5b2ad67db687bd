using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;

namespace Game.Tests;

/// <summary>A collider made of the triangles of a mesh. Rays hit only front faces, and there is no inside.</summary>
public sealed class MeshCollider : Collider
{
    static readonly ConditionalWeakTable<MeshData, MeshBvh> bvhCache = [];

    /// <summary>The mesh to collide with. Its BVH is built once, so later edits to the mesh have no effect.</summary>
    public MeshData? Mesh { get; set => SetShapeField(ref field, value); }

    public override Bounds LocalBounds =>
        Bvh is { } bvh ? new(bvh.Bounds.Min + Centre, bvh.Bounds.Max + Centre) : Bounds.Empty;

    MeshBvh? Bvh => Mesh is null ? null : bvhCache.GetValue(Mesh, static mesh => new(mesh));

    protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        normal = default;
        return Bvh?.Raycast(origin - Centre, direction, out normal) ?? float.PositiveInfinity;
    }

    protected override Vector3 ClosestPointLocal(Vector3 point) =>
        Bvh is { } bvh ? bvh.ClosestPoint(point - Centre) + Centre : Centre;
}
