using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Base class of the components that adjust the speed, position or rotation of a <see cref="PathFollower"/>.
/// </summary>
public abstract class PathFollowerModule : Component
{
    /// <summary>Returns the world position that the walker takes instead of the given one.</summary>
    public virtual Vector3 AdjustPosition(Vector3 position) => position;

    /// <summary>Returns the speed, in metres a second, at which the walker moves instead of the given one.</summary>
    public virtual float AdjustSpeed(float speed) => speed;

    /// <summary>Returns the world rotation that the walker takes instead of the given one.</summary>
    public virtual Quaternion AdjustRotation(Quaternion rotation) => rotation;
}
