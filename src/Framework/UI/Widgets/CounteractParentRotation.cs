using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A component that turns its object back by its parent's rotation whenever it is enabled, so that it stands upright on
/// something askew.
/// </summary>
public sealed class CounteractParentRotation : Component, IContentComponent
{
    /// <summary>The rotation that the object has instead, as Euler angles in degrees.</summary>
    public Vector3 offsetFromParentRotation;

    /// <summary>The object whose rotation is undone, if that is not the parent.</summary>
    public SceneObject? parentOverride;

    protected override void OnEnabled()
    {
        if ((parentOverride ?? Object.Parent) is not { } parent) return;
        Object.LocalRotation =
            Quaternion.Inverse(parent.LocalRotation) * Rotations.FromDegrees(offsetFromParentRotation);
    }
}
