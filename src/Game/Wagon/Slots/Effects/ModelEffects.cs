using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Base class of effects that change an item's model in some slots only.</summary>
public abstract class SlotModelEffect : ILocalSlotEffect
{
    /// <summary>The slots in which the model is changed.</summary>
    public ComparableCollection<SlotReference> slotReferences = new();

    public void PlacedOrPreviewedAt(SceneObject model, SlotReference slot)
    {
        if (slotReferences.Compare(slot)) Apply(model);
    }

    protected abstract void Apply(SceneObject model);
}

/// <summary>Shows some parts of an item's model, and hides others, in some slots.</summary>
public sealed class EnableIfSlot : SlotModelEffect
{
    /// <summary>The parts of the template to show.</summary>
    public ModelName[] enableIf = [];

    /// <summary>The parts of the template to hide. A part in both lists is hidden.</summary>
    public ModelName[] disableIf = [];

    protected override void Apply(SceneObject model)
    {
        foreach (var part in enableIf) model.Find(part.Name)?.Active = true;
        foreach (var part in disableIf) model.Find(part.Name)?.Active = false;
    }
}

/// <summary>
/// Moves an item's model in some slots, to where a point of its own bounding box was: by default the box's centre.
/// </summary>
public sealed class OffsetIfSlot : SlotModelEffect
{
    /// <summary>The point of the bounding box, from 0 at its left, lower and front sides to 1.</summary>
    public Vector3 boundsOffsetMultiplierTarget = new(0.5f);

    protected override void Apply(SceneObject model)
    {
        if (model.GetInChildren<MeshRenderer>()?.Mesh is not { } mesh) return;

        var target = Vector3.Clamp(boundsOffsetMultiplierTarget, Vector3.Zero, Vector3.One);
        var point = mesh.Bounds.Min + mesh.Bounds.Size * target;
        model.Position = Vector3.Transform(point, model.LocalToWorld);
    }
}

/// <summary>Turns an item's model in some slots.</summary>
public sealed class RotateAtSlot : SlotModelEffect
{
    const float MinDegrees = 0.00001f;

    /// <summary>
    /// The point in the model's own space about which it is turned, or null for its origin. About a point, the angles
    /// are an axis in the world, and its length is the angle.
    /// </summary>
    public Vector3? pivot;

    /// <summary>The angles about the x, y and z axes, in degrees.</summary>
    public Vector3 rotation;

    protected override void Apply(SceneObject model)
    {
        if (pivot is not { } localPivot)
        {
            model.LocalRotation *= Rotations.FromDegrees(rotation.X, rotation.Y, rotation.Z);
            return;
        }

        float degrees = rotation.Length();
        if (degrees < MinDegrees) return;

        var centre = Vector3.Transform(localPivot, model.LocalToWorld);
        var turn = Quaternion.CreateFromAxisAngle(rotation / degrees, float.DegreesToRadians(degrees));
        model.Position = centre + turn.Rotate(model.Position - centre);
        model.Rotation = turn * model.Rotation;
    }
}
