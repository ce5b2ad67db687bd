using System.Numerics;

namespace Engine;

// The transform: position, rotation and scale. Space is left-handed: x right, y up, z away from the viewer.
public partial class SceneObject
{
    Vector3 localPosition;
    Vector3 localScale = Vector3.One;
    Quaternion localRotation = Quaternion.Identity;

    Matrix4x4 localToWorld = Matrix4x4.Identity;    // cached, and valid unless the dirty flag is set
    bool isTransformDirty;

    /// <summary>The object's position relative to its parent.</summary>
    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkTransformDirty();
        }
    }

    /// <summary>The object's scale relative to its parent.</summary>
    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkTransformDirty();
            OnMoved();
        }
    }

    /// <summary>The object's rotation relative to its parent.</summary>
    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkTransformDirty();
            OnMoved();
        }
    }

    /// <summary>The object's local rotation as Euler angles in degrees; see <see cref="Rotations"/>.</summary>
    public Vector3 LocalAngles
    {
        get => localRotation.ToDegrees();
        set => LocalRotation = Rotations.FromDegrees(value);
    }

    /// <summary>The object's position in world space.</summary>
    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = TryGetWorldToParent(out var toParent) ? Vector3.Transform(value, toParent) : value;
    }

    /// <summary>The object's rotation in world space.</summary>
    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Parent.Rotation * localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The largest of the object's three scale factors in world space.</summary>
    public float MaxWorldScale => LocalToWorld.MaxScale;

    /// <summary>The direction of the object's local x axis in world space.</summary>
    public Vector3 Right => Rotation.Rotate(Vector3.UnitX);

    /// <summary>The direction of the object's local y axis in world space.</summary>
    public Vector3 Up => Rotation.Rotate(Vector3.UnitY);

    /// <summary>The direction in which the object faces: its local z axis in world space.</summary>
    public Vector3 Forward => Rotation.Rotate(Vector3.UnitZ);

    /// <summary>The matrix from the object's local space to world space. It is cached until the object moves.</summary>
    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (!isTransformDirty) return localToWorld;

            isTransformDirty = false;
            localToWorld = Matrix4x4.CreateScale(localScale)
                * Matrix4x4.CreateFromQuaternion(localRotation)
                * Matrix4x4.CreateTranslation(LocalPosition);
            if (Parent is not null) localToWorld *= Parent.LocalToWorld;
            return localToWorld;
        }
    }

    /// <summary>A counter that rises when the object's cached world matrix goes stale, to detect movement.</summary>
    internal int TransformVersion { get; private set; }

    /// <summary>Called when the object's own rotation, scale or UI offset is set, but not an ancestor's.</summary>
    private protected virtual void OnMoved() { }

    /// <summary>Sets the dirty flag on the cached world matrix of this object and of all its descendants.</summary>
    private protected void MarkTransformDirty()
    {
        if (isTransformDirty) return;       // the descendants of a dirty object are dirty already

        isTransformDirty = true;
        TransformVersion++;
        foreach (var child in children) child.MarkTransformDirty();
    }

    /// <summary>Sets position, rotation and scale from a world matrix, unless it cannot be decomposed.</summary>
    void SetWorldTransform(Matrix4x4 matrix)
    {
        if (TryGetWorldToParent(out var toParent)) matrix *= toParent;
        if (!Matrix4x4.Decompose(matrix, out var scale, out var rotation, out var position)) return;

        LocalScale = scale;
        LocalRotation = rotation;
        LocalPosition = position;
    }

    bool TryGetWorldToParent(out Matrix4x4 worldToParent)
    {
        worldToParent = default;
        return Parent is not null && Matrix4x4.Invert(Parent.LocalToWorld, out worldToParent);
    }
}
