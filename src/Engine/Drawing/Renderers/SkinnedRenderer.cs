using System.Numerics;

namespace Engine;

/// <summary>Draws a mesh with GPU skinning, in which each vertex follows one bone of a skeleton.</summary>
public sealed class SkinnedRenderer : OpaqueRenderer
{
    Bounds cachedBounds;
    long cachedBoundsFrame = -1;
    int firstBoneRow;

    public SkinnedRenderer() : base(ShaderVariant.Skinned) => IsDynamic = true;

    /// <summary>
    /// The skinning matrices: for each bone, the transform from the bind pose to the current pose in the object's local
    /// space. The array may be changed in place.
    /// </summary>
    public Matrix4x4[] Bones { get; set; } = [];

    public override Bounds Bounds
    {
        get
        {
            if (cachedBoundsFrame != Clock.Frame)
            {
                cachedBounds = ComputeBounds();
                cachedBoundsFrame = Clock.Frame;
            }
            return cachedBounds;
        }
    }

    /// <summary>Returns a copy of the mesh in which the vertices stand where the bones have moved them.</summary>
    public MeshData Bake() => Mesh?.Data.PosedBy(Bones) ?? new MeshData();

    internal void AddBones() => firstBoneRow = BoneBuffer.Add(Bones, Object.LocalToWorld);

    private protected override void DrawMesh(Mesh mesh, Shader shader, int copyCount)
    {
        BoneBuffer.Bind(firstBoneRow);
        mesh.Draw(copyCount);
    }

    Bounds ComputeBounds()
    {
        var bounds = Bounds.Empty;
        if (Mesh is null) return bounds;

        var localToWorld = Object.LocalToWorld;
        var boneBounds = Mesh.BoneBounds;
        for (int i = 0; i < Math.Min(boneBounds.Length, Bones.Length); i++)
        {
            if (boneBounds[i].Box.IsEmpty) continue;

            // A bounding box grows when it is rotated and a bounding sphere does not, so the sphere limits the box.
            var boneToWorld = Bones[i] * localToWorld;
            var box = boneBounds[i].Box.Transform(boneToWorld);
            var radius = new Vector3(boneBounds[i].Radius * boneToWorld.MaxScale);
            var min = Vector3.Max(box.Min, box.Centre - radius);
            var max = Vector3.Min(box.Max, box.Centre + radius);
            bounds = bounds.Including(new Bounds(min, max));
        }
        return bounds;
    }
}
