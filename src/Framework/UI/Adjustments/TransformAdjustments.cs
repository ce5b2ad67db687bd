/*
 * Adjusts the active state, position, rotation and scale of the object in the context's transform,
 * which ObjectAdjuster fills with its own object. Each class supplies a getter and a setter, and
 * SetProperty does the remembering and restoring.
 */
using System.Numerics;

namespace Framework;

/// <summary>An adjustment that activates or deactivates the whole UI element.</summary>
public sealed class SetEnabled() : SetTransformProperty<bool>(
    static element => element.Active, static (element, value) => element.Active = value)
{
    public SetEnabled(bool value) : this() => this.value = value;
}

public sealed class SetLocalPositionX() : SetTransformProperty<float>(
    static element => element.LocalPosition.X,
    static (element, x) => element.LocalPosition = element.LocalPosition with { X = x })
{
    public SetLocalPositionX(float value) : this() => this.value = value;
}

/// <summary>
/// Replaces Y in a copy of the current position: (10, 20, 0) with 5 becomes (10, 5, 0). It
/// therefore combines with SetLocalPositionX in either order.
/// </summary>
public sealed class SetLocalPositionY() : SetTransformProperty<float>(
    static element => element.LocalPosition.Y,
    static (element, y) => element.LocalPosition = element.LocalPosition with { Y = y })
{
    public SetLocalPositionY(float value) : this() => this.value = value;
}

/// <summary>An adjustment of an object's rotation, given as Euler angles in degrees.</summary>
public sealed class SetLocalRotation : SetTransformProperty<Vector3>
{
    public SetLocalRotation()
        : base(static element => element.LocalAngles, static (element, value) => element.LocalAngles = value) =>
        RestoresOnce = true;

    public SetLocalRotation(Vector3 value) : this() => this.value = value;
}

/// <summary>
/// LargeUIScale writes LocalScale as well, so on an element that has both, the later write wins.
/// </summary>
public sealed class SetScale() : SetTransformProperty<Vector3>(
    static element => element.LocalScale, static (element, value) => element.LocalScale = value)
{
    public SetScale(Vector3 value) : this() => this.value = value;
}
