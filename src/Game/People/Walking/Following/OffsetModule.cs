using System.Numerics;
using Engine;

namespace Game;

/// <summary>A movement module that shifts a walker off the path by a fixed offset in world space.</summary>
public sealed class OffsetModule : PathFollowerModule, IContentComponent
{
    public Vector3 offset;

    public override Vector3 AdjustPosition(Vector3 position) => position + offset;
}
