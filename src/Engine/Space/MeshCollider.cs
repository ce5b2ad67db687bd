using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The surface of a mesh as it is seen: its back lets rays pass.</summary>
public sealed class MeshCollider : Collider
{
    static readonly ConditionalWeakTable<MeshData, MeshTree> trees = [];

    public MeshData? Mesh { get; set => Change(ref field, value); }

    public override Bounds LocalBounds => Tree is { } tree ? new(tree.Bounds.Low + Centre, tree.Bounds.High + Centre) : Bounds.None;

    MeshTree? Tree => Mesh is null ? null : trees.GetValue(Mesh, static mesh => new(mesh));

    private protected override float Enter(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        normal = default;
        return Tree?.Enter(origin - Centre, direction, out normal) ?? float.PositiveInfinity;
    }

    private protected override Vector3 Closest(Vector3 point) => Tree is { } tree ? tree.Closest(point - Centre) + Centre : Centre;
}
