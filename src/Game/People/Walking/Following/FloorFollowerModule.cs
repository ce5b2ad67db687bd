using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A movement module that puts a walker on the highest floor above or below the path.</summary>
public sealed class FloorFollowerModule : PathFollowerModule, IContentComponent
{
    const float FLOOR_RAY_UP_OFFSET = 100, FLOOR_RAY_DOWN_LENGTH = 10_000;

    /// <summary>The layers that count as floor, one bit for each.</summary>
    public uint layerMask = FloorRaycaster.FloorLayerMask;

    float weight = 1;

    /// <summary>Sets how much the floor decides the walker's height, from 0 for not at all to 1 for alone.</summary>
    public void SetWeight(float value) => weight = Math.Clamp(value, 0, 1);

    public override Vector3 AdjustPosition(Vector3 position)
    {
        var ray = new Ray(position + Vector3.UnitY * FLOOR_RAY_UP_OFFSET, -Vector3.UnitY);
        if (!CollisionWorld.Raycast(ray, out var hit, FLOOR_RAY_DOWN_LENGTH, layerMask)) return position;
        return position with { Y = float.Lerp(position.Y, hit.Point.Y, weight) };
    }
}
