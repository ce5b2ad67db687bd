using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>
/// A bounding volume hierarchy (BVH) over the triangles of a mesh, which speeds up ray casts and closest-point queries.
/// </summary>
sealed class MeshBvh
{
    const int MaxLeafTriangles = 4;
    const float EdgeTolerance = 1e-5f;          // triangles overlap slightly, so that no ray slips between two

    readonly Triangle[] triangles;
    readonly List<Node> nodes = [];             // depth first: a node's first child follows it directly

    public MeshBvh(MeshData mesh)
    {
        triangles = new Triangle[mesh.TriangleCount];
        for (int i = 0; i < triangles.Length; i++)
            triangles[i] = new(PositionAt(3 * i), PositionAt(3 * i + 1), PositionAt(3 * i + 2));
        BuildNode(0, triangles.Length);

        Vector3 PositionAt(int index) => mesh.Vertices[(int)mesh.Indices[index]].Position;
    }

    public Bounds Bounds => nodes[0].Bounds;

    /// <summary>
    /// Casts a ray at the front faces of a mesh. Returns the distance to the nearest hit in multiples of the direction,
    /// or infinity for a miss. The normal is not normalized.
    /// </summary>
    public float Raycast(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        float nearest = float.PositiveInfinity;
        normal = default;
        RaycastNode(0, origin, direction, ref nearest, ref normal);
        return nearest;
    }

    /// <summary>Returns the point on the surface of a mesh that is closest to a given point.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        var closest = new Vector3(float.PositiveInfinity);
        FindClosestInNode(0, point, ref closest);
        return closest;
    }

    /// <summary>Builds the BVH subtree for a range of triangles by median splits along the longest axis.</summary>
    void BuildNode(int first, int count)
    {
        var range = triangles.AsSpan(first, count);
        var bounds = Bounds.Empty;
        foreach (var triangle in range) bounds = bounds.Including(triangle.Bounds);

        int index = nodes.Count;
        nodes.Add(new(bounds, first, count, SecondChild: 0));
        if (count <= MaxLeafTriangles) return;

        var axis = GetLongestAxis(bounds.Size);
        float[] sortKeys = new float[count];
        for (int i = 0; i < count; i++) sortKeys[i] = Vector3.Dot(range[i].A + range[i].B + range[i].C, axis);
        sortKeys.AsSpan().Sort(range);

        int half = count / 2;
        BuildNode(first, half);
        nodes[index] = new(bounds, FirstTriangle: 0, TriangleCount: 0, SecondChild: nodes.Count);
        BuildNode(first + half, count - half);
    }

    static Vector3 GetLongestAxis(Vector3 size)
    {
        if (size.X >= size.Y && size.X >= size.Z) return Vector3.UnitX;
        return size.Y >= size.Z ? Vector3.UnitY : Vector3.UnitZ;
    }

    void RaycastNode(int index, Vector3 origin, Vector3 direction, ref float nearest, ref Vector3 normal)
    {
        var node = nodes[index];
        if (node.Bounds.RayEntryDistance(origin, direction) >= nearest) return;

        foreach (ref readonly var triangle in triangles.AsSpan(node.FirstTriangle, node.TriangleCount))
        {
            float distance = RaycastTriangle(triangle, origin, direction);
            if (distance >= 0 && distance < nearest)
            {
                nearest = distance;
                normal = triangle.Normal;
            }
        }

        if (node.IsLeaf) return;
        RaycastNode(index + 1, origin, direction, ref nearest, ref normal);
        RaycastNode(node.SecondChild, origin, direction, ref nearest, ref normal);
    }

    /// <summary>Intersects a ray's line with a triangle's front face. Returns the distance, or infinity.</summary>
    static float RaycastTriangle(in Triangle triangle, Vector3 origin, Vector3 direction)
    {
        float determinant = -Vector3.Dot(direction, triangle.Normal);
        if (determinant <= 0) return float.PositiveInfinity;

        // The barycentric coordinates of the hit, each multiplied by the determinant.
        var offset = origin - triangle.A;
        var cross = Vector3.Cross(offset, direction);
        float weightB = Vector3.Dot(triangle.C - triangle.A, cross);
        float weightC = -Vector3.Dot(triangle.B - triangle.A, cross);
        float weightA = determinant - weightB - weightC;

        bool isOutside = MathF.Min(weightB, MathF.Min(weightC, weightA)) < -EdgeTolerance * determinant;
        return isOutside ? float.PositiveInfinity : Vector3.Dot(offset, triangle.Normal) / determinant;
    }

    void FindClosestInNode(int index, Vector3 point, ref Vector3 closest)
    {
        var node = nodes[index];
        var closestInBounds = Vector3.Clamp(point, node.Bounds.Min, node.Bounds.Max);
        if (Vector3.DistanceSquared(closestInBounds, point) >= Vector3.DistanceSquared(closest, point)) return;

        foreach (ref readonly var triangle in triangles.AsSpan(node.FirstTriangle, node.TriangleCount))
            FindClosestOnTriangle(triangle, point, ref closest);

        if (node.IsLeaf) return;
        FindClosestInNode(index + 1, point, ref closest);
        FindClosestInNode(node.SecondChild, point, ref closest);
    }

    static void FindClosestOnTriangle(in Triangle triangle, Vector3 point, ref Vector3 closest)
    {
        var (a, b, c) = triangle;
        var normal = triangle.Normal;
        var projected = point - normal * (Vector3.Dot(point - a, normal) / normal.LengthSquared());

        if (IsInsideEdge(a, b) && IsInsideEdge(b, c) && IsInsideEdge(c, a))
        {
            KeepIfCloser(projected, point, ref closest);
        }
        else
        {
            KeepIfCloser(ClosestPointOnSegment(a, b, point), point, ref closest);
            KeepIfCloser(ClosestPointOnSegment(b, c, point), point, ref closest);
            KeepIfCloser(ClosestPointOnSegment(c, a, point), point, ref closest);
        }

        bool IsInsideEdge(Vector3 from, Vector3 to) =>
            Vector3.Dot(Vector3.Cross(to - from, projected - from), normal) >= 0;
    }

    static Vector3 ClosestPointOnSegment(Vector3 from, Vector3 to, Vector3 point)
    {
        float t = Vector3.Dot(point - from, to - from) / Vector3.DistanceSquared(from, to);
        return Vector3.Lerp(from, to, Math.Clamp(t, 0, 1));
    }

    static void KeepIfCloser(Vector3 candidate, Vector3 point, ref Vector3 closest)
    {
        if (Vector3.DistanceSquared(candidate, point) < Vector3.DistanceSquared(closest, point)) closest = candidate;
    }

    /// <summary>A triangle of a collision mesh, as three vertex positions.</summary>
    readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C)
    {
        /// <summary>The normal of the triangle's front face, not normalized.</summary>
        public Vector3 Normal => Vector3.Cross(B - A, C - A);

        public Bounds Bounds => Bounds.Empty.Including(A).Including(B).Including(C);
    }

    /// <summary>A BVH node: either a leaf with a range of triangles, or an inner node with two children.</summary>
    readonly record struct Node(Bounds Bounds, int FirstTriangle, int TriangleCount, int SecondChild)
    {
        public bool IsLeaf => SecondChild == 0;
    }
}
