using System.Numerics;
using Engine;

namespace Game;

/// <summary>A movement module that lets a walker's heading lag a little, so that bends do not look jerky.</summary>
public sealed class SmoothTurnModule : PathFollowerModule
{
    const float LagSeconds = 0.12f;             // the time constant of the exponential smoothing

    bool hasHeading;

    public override Quaternion AdjustRotation(Quaternion rotation)
    {
        float amount = hasHeading ? 1 - MathF.Exp(-Clock.Delta / LagSeconds) : 1;
        hasHeading = true;
        return Quaternion.Slerp(Object.Rotation, rotation, amount);
    }
}
