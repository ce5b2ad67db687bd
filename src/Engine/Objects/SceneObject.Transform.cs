using System.Numerics;

namespace Engine;

/// <summary>Where the object stands: x right, y up, z away from the viewer.</summary>
public partial class SceneObject
{
    Vector3 localPosition, localScale = Vector3.One;
    Quaternion localRotation = Quaternion.Identity;
    Matrix4x4 toWorld = Matrix4x4.Identity;
    bool isPlaceKnown = true;

    public virtual Vector3 LocalPosition { get => localPosition; set { localPosition = value; MarkTransformDirty(); } }
    public Vector3 LocalScale { get => localScale; set { localScale = value; MarkTransformDirty(); OnMoved(); } }
    public Quaternion LocalRotation { get => localRotation; set { localRotation = value; MarkTransformDirty(); OnMoved(); } }

    /// <summary>The rotation in degrees about each axis; see <see cref="Rotations"/>.</summary>
    public Vector3 LocalAngles { get => localRotation.ToDegrees(); set => LocalRotation = Rotations.FromDegrees(value); }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null || !Matrix4x4.Invert(Parent.LocalToWorld, out var toParent) ? value : Vector3.Transform(value, toParent);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Parent.Rotation * localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>How much the object is enlarged in the world, in the direction in which that is most.</summary>
    public float MaxWorldScale => LocalToWorld.Size;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Where the object looks: away from a viewer who sees its back.</summary>
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (isPlaceKnown) return toWorld;
            isPlaceKnown = true;
            toWorld = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation) * Matrix4x4.CreateTranslation(LocalPosition);
            return Parent is null ? toWorld : toWorld *= Parent.LocalToWorld;
        }
    }

    /// <summary>Another number than before: the object has moved since its place was last asked for.</summary>
    internal int TransformVersion { get; private set; }

    /// <summary>The object itself was moved, turned or scaled; not one above it.</summary>
    private protected virtual void OnMoved() { }

    private protected void MarkTransformDirty()
    {
        if (!isPlaceKnown) return;          // then no child knows its place either
        isPlaceKnown = false;
        TransformVersion++;
        foreach (var child in children) child.MarkTransformDirty();
    }

    /// <summary>Stands where the matrix says, as far as a position, a rotation and a scale can say it.</summary>
    void SetWorldTransform(Matrix4x4 place)
    {
        if (Parent is not null && Matrix4x4.Invert(Parent.LocalToWorld, out var toParent)) place *= toParent;
        if (Matrix4x4.Decompose(place, out var scale, out var rotation, out var position))
            (LocalScale, LocalRotation, LocalPosition) = (scale, rotation, position);
    }
}
