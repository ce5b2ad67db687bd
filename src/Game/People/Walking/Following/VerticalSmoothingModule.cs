using System.Numerics;
using Engine;

namespace Game;

/// <summary>A movement module that smooths a walker's height, for example over the edge of a kerb.</summary>
public sealed class VerticalSmoothingModule : PathFollowerModule, IContentComponent
{
    const float ReferenceFrameRate = 60;

    /// <summary>The fraction of the difference in height that is made up in a 60th of a second.</summary>
    public float blendFactor;

    float? previousHeight;

    public override Vector3 AdjustPosition(Vector3 position)
    {
        float blend = 1 - MathF.Pow(1 - Math.Clamp(blendFactor, 0, 1), ReferenceFrameRate * Clock.Delta);
        float height = blendFactor >= 1 ? position.Y : float.Lerp(previousHeight ?? position.Y, position.Y, blend);
        previousHeight = height;
        return position with { Y = height };
    }

    protected override void OnEnabled() => previousHeight = null;
}
