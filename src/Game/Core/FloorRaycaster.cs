using System.Numerics;
using Engine;

namespace Game;

/// <summary>Finds the floor below things that walk on it.</summary>
public static class FloorRaycaster
{
    const float Above = 1, Length = 1000;
    const uint Floor = 1 << 9;

    /// <param name="forward">Looks at the floor this far from the object, not at its feet.</param>
    public static bool Raycast(SceneObject walker, Vector3 forward, out Vector3 hitPosition)
    {
        bool isFloor = CollisionWorld.Raycast(new(walker.Position + Vector3.UnitY * Above + forward, -Vector3.UnitY), out var hit, Length, Floor);
        hitPosition = isFloor ? hit.Point : default;
        return isFloor;
    }
}
