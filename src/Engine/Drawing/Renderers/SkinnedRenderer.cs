using System.Numerics;

namespace Engine;

/// <summary>Shows a shape whose corners follow the bones of a skeleton.</summary>
public sealed class SkinnedRenderer : SolidRenderer
{
    Bounds bounds;
    long measuredIn = -1;
    int firstRow;

    public SkinnedRenderer() : base(Variant.Skinned) => Moves = true;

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

    internal void AddBones() => firstRow = BoneBuffer.Add(Bones, Object.ToWorld);

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copies)
    {
        BoneBuffer.Use(firstRow);
        mesh.Draw(copies);
    }

    Bounds Measure()
    {
        var all = Bounds.None;
        if (Mesh is null) return all;
        var boxes = Mesh.BoneBounds;
        for (int i = 0; i < Math.Min(boxes.Length, Bones.Length); i++) all = all.With(boxes[i].Transform(Bones[i]));
        return all.Transform(Object.ToWorld);
    }
}
