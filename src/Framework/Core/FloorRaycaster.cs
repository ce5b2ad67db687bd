using System.Numerics;
using Engine;

namespace Framework;

/// <summary>Finds the floor below a walking character with a downward raycast.</summary>
public static class FloorRaycaster
{
    /// <summary>The layer of the colliders that characters stand on.</summary>
    public const int FloorLayer = 9;
    public const uint FloorLayerMask = 1 << FloorLayer;

    const float StartHeight = 1;            // metres above the character's position
    const float MaxDistance = 1000;

    /// <summary>Casts a ray straight down near a character and returns whether it hit the floor layer.</summary>
    /// <param name="forward">World-space offset of the ray from the character's position.</param>
    public static bool Raycast(SceneObject walker, Vector3 forward, out Vector3 hitPosition)
    {
        var ray = new Ray(walker.Position + Vector3.UnitY * StartHeight + forward, -Vector3.UnitY);
        bool hasHit = CollisionWorld.Raycast(ray, out var hit, MaxDistance, FloorLayerMask);
        hitPosition = hasHit ? hit.Point : default;
        return hasHit;
    }
}
