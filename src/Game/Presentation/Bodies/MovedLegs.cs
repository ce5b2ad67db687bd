using System.Numerics;
using Engine;

namespace Game;

/// <summary>Lets the legs of a person walk as fast as something else moves the person.</summary>
public sealed class MovedLegs(Person body) : Component
{
    Vector3 lastPosition;

    protected override void OnEnabled() => lastPosition = body.Position;

    protected override void OnLateUpdate()
    {
        if (Clock.Delta == 0) return;

        body.Speed = (body.Position - lastPosition).FlattenY().Length() / Clock.Delta;
        lastPosition = body.Position;
    }
}
