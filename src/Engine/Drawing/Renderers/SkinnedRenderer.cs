using System.Numerics;

namespace Engine;

/// <summary>Shows a shape whose corners follow the bones of a skeleton.</summary>
public sealed class SkinnedRenderer : OpaqueRenderer
{
    Bounds bounds;
    long measuredIn = -1;
    int firstRow;

    public SkinnedRenderer() : base(ShaderVariant.Skinned) => IsDynamic = true;

    /// <summary>For each bone, what takes corners from where they were modelled to where they are now, seen from the object. Changed in place.</summary>
    public Matrix4x4[] Bones { get; set; } = [];

    public override Bounds Bounds
    {
        get
        {
            if (measuredIn != Clock.Frame) (bounds, measuredIn) = (Measure(), Clock.Frame);
            return bounds;
        }
    }

    internal void AddBones() => firstRow = BoneBuffer.Add(Bones, Object.LocalToWorld);

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copies)
    {
        BoneBuffer.Bind(firstRow);
        mesh.Draw(copies);
    }

    Bounds Measure()
    {
        var all = Bounds.Empty;
        if (Mesh is null) return all;
        var toWorld = Object.LocalToWorld;
        var parts = Mesh.BoneBounds;
        for (int i = 0; i < Math.Min(parts.Length, Bones.Length); i++)
        {
            if (parts[i].Box.IsEmpty) continue;
            var box = parts[i].Box.Transform(Bones[i] * toWorld);
            var ball = new Vector3(parts[i].Radius * Largest(Bones[i] * toWorld));          // a box grows when it is turned, a ball does not
            all = all.Including(new Bounds(Vector3.Max(box.Min, box.Centre - ball), Vector3.Min(box.Max, box.Centre + ball)));
        }
        return all;

        static float Largest(in Matrix4x4 m) => MathF.Sqrt(MathF.Max(m.X.LengthSquared(), MathF.Max(m.Y.LengthSquared(), m.Z.LengthSquared())));
    }
}
