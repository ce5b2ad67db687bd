using System.Numerics;

namespace Engine;

/// <summary>The triangles of a mesh, sorted into boxes within boxes, so that a question looks at a few of them only.</summary>
sealed class MeshBvh
{
    const int MostInLeaf = 4;
    const float Seam = 1e-5f;               // neighbours overlap by a hair, so that no ray slips through between them

    readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C)
    {
        public Vector3 Normal => Vector3.Cross(B - A, C - A);
        public Bounds Bounds => Bounds.Empty.Including(A).Including(B).Including(C);
    }

    /// <summary>A leaf has triangles. Any other box has two halves: the first lies behind it in the list, the second where it says.</summary>
    readonly record struct Box(Bounds Bounds, int First, int Count, int Second);

    readonly Triangle[] triangles;
    readonly List<Box> boxes = [];

    public MeshBvh(MeshData mesh)
    {
        triangles = new Triangle[mesh.TriangleCount];
        for (int i = 0; i < triangles.Length; i++) triangles[i] = new(Corner(3 * i), Corner(3 * i + 1), Corner(3 * i + 2));
        Split(0, triangles.Length);

        Vector3 Corner(int index) => mesh.Vertices[(int)mesh.Indices[index]].Position;
    }

    public Bounds Bounds => boxes[0].Bounds;

    public float Raycast(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        float nearest = float.PositiveInfinity;
        normal = default;
        Raycast(0, origin, direction, ref nearest, ref normal);
        return nearest;
    }

    public Vector3 ClosestPoint(Vector3 point)
    {
        var closest = new Vector3(float.PositiveInfinity);
        Approach(0, point, ref closest);
        return closest;
    }

    void Split(int first, int count)
    {
        var all = triangles.AsSpan(first, count);
        var bounds = Bounds.Empty;
        foreach (var triangle in all) bounds = bounds.Including(triangle.Bounds);
        int index = boxes.Count;
        boxes.Add(new(bounds, first, count, 0));
        if (count <= MostInLeaf) return;
        var size = bounds.Size;
        var longest = size.X >= size.Y && size.X >= size.Z ? Vector3.UnitX : size.Y >= size.Z ? Vector3.UnitY : Vector3.UnitZ;
        var places = new float[count];
        for (int i = 0; i < count; i++) places[i] = Vector3.Dot(all[i].A + all[i].B + all[i].C, longest);
        places.AsSpan().Sort(all);
        Split(first, count / 2);
        boxes[index] = new(bounds, 0, 0, boxes.Count);
        Split(first + count / 2, count - count / 2);
    }

    void Raycast(int index, Vector3 origin, Vector3 direction, ref float nearest, ref Vector3 normal)
    {
        var box = boxes[index];
        if (box.Bounds.RayEntryDistance(origin, direction) >= nearest) return;
        foreach (ref readonly var triangle in triangles.AsSpan(box.First, box.Count))
        {
            if (Raycast(triangle, origin, direction) is var distance && !(distance >= 0 && distance < nearest)) continue;
            (nearest, normal) = (distance, triangle.Normal);
        }
        if (box.Second == 0) return;
        Raycast(index + 1, origin, direction, ref nearest, ref normal);
        Raycast(box.Second, origin, direction, ref nearest, ref normal);
    }

    static float Raycast(in Triangle triangle, Vector3 origin, Vector3 direction)
    {
        Vector3 ab = triangle.B - triangle.A, ac = triangle.C - triangle.A, fromA = origin - triangle.A;
        float facing = -Vector3.Dot(direction, triangle.Normal);
        var turned = Vector3.Cross(fromA, direction);
        float b = Vector3.Dot(ac, turned), c = -Vector3.Dot(ab, turned);        // how far towards these two corners, times facing
        return facing <= 0 || MathF.Min(b, MathF.Min(c, facing - b - c)) < -Seam * facing ? float.PositiveInfinity : Vector3.Dot(fromA, triangle.Normal) / facing;
    }

    void Approach(int index, Vector3 point, ref Vector3 closest)
    {
        var box = boxes[index];
        var inBox = Vector3.Clamp(point, box.Bounds.Min, box.Bounds.Max);
        if (Vector3.DistanceSquared(inBox, point) >= Vector3.DistanceSquared(closest, point)) return;
        foreach (ref readonly var triangle in triangles.AsSpan(box.First, box.Count)) Approach(triangle, point, ref closest);
        if (box.Second == 0) return;
        Approach(index + 1, point, ref closest);
        Approach(box.Second, point, ref closest);
    }

    static void Approach(in Triangle triangle, Vector3 point, ref Vector3 closest)
    {
        var (a, b, c) = (triangle.A, triangle.B, triangle.C);
        var normal = triangle.Normal;
        var above = point - normal * (Vector3.Dot(point - a, normal) / normal.LengthSquared());
        if (IsLeft(a, b) && IsLeft(b, c) && IsLeft(c, a)) Take(above, ref closest);
        else
        {
            Take(OnEdge(a, b), ref closest);
            Take(OnEdge(b, c), ref closest);
            Take(OnEdge(c, a), ref closest);
        }

        bool IsLeft(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, above - from), normal) >= 0;
        Vector3 OnEdge(Vector3 from, Vector3 to) => Vector3.Lerp(from, to, Math.Clamp(Vector3.Dot(point - from, to - from) / Vector3.DistanceSquared(from, to), 0, 1));
        void Take(Vector3 candidate, ref Vector3 best)
        {
            if (Vector3.DistanceSquared(candidate, point) < Vector3.DistanceSquared(best, point)) best = candidate;
        }
    }
}
