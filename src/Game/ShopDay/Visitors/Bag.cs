using System.Numerics;
using Engine;

namespace Game;

/// <summary>Hangs its object at a carrier, where it trails behind the carrier's movement.</summary>
public sealed class Bag : Component, IContentComponent, IValidatable
{
    public required SceneObject positionTarget;

    /// <summary>The bone at which a person carries the bag, such as "handR", or null for the person's feet.</summary>
    public string? hand;

    /// <summary>How many physics steps the bag's heading lags behind.</summary>
    public int samples = 15;

    readonly Queue<Vector3> motionVectors = [];
    Vector3 lastPosition;

    void IValidatable.Validate()
    {
        if (hand is not null) Skeleton.IndexOf(hand);
    }

    protected override void OnCreated()
    {
        if (hand is null) return;

        positionTarget = positionTarget.Add(new SceneObject(hand) { Components = [new BoneAttachment(hand)] });
    }

    protected override void OnEnabled() => lastPosition = Object.Position;

    protected override void OnFixedUpdate()
    {
        motionVectors.Enqueue(Object.Position - lastPosition);
        lastPosition = Object.Position;

        var heading = motionVectors.Peek();
        if (heading != Vector3.Zero) Object.Rotation = Rotations.LookAlong(heading);
        while (motionVectors.Count > samples) motionVectors.Dequeue();
    }

    // In every frame, as a hand moves more often than the physics do.
    protected override void OnLateUpdate() => Object.Position = positionTarget.Position;
}
