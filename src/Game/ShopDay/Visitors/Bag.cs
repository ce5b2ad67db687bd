using System.Numerics;
using Engine;

namespace Game;

/// <summary>Hangs its object at a carrier, where it trails behind the carrier's movement.</summary>
public sealed class Bag(SceneObject positionTarget) : Component
{
    /// <summary>How many physics steps the bag's heading lags behind.</summary>
    public int samples = 15;

    readonly Queue<Vector3> motionVectors = [];
    Vector3 lastPosition;

    protected override void OnEnabled() => lastPosition = Object.Position;

    protected override void OnFixedUpdate()
    {
        motionVectors.Enqueue(Object.Position - lastPosition);
        lastPosition = Object.Position;
        Object.Position = positionTarget.Position;

        var heading = motionVectors.Peek();
        if (heading != Vector3.Zero) Object.Rotation = Rotations.LookAlong(heading);
        while (motionVectors.Count > samples) motionVectors.Dequeue();
    }
}
