using System.Numerics;

namespace Framework;

/// <summary>An adjustment that activates or deactivates the whole UI element.</summary>
public sealed class SetEnabled(bool state) : SetTransformProperty<bool>(
    static element => element.Active, static (element, value) => element.Active = value, state);

public sealed class SetLocalPositionX(float targetPositionX) : SetTransformProperty<float>(
    static element => element.LocalPosition.X,
    static (element, x) => element.LocalPosition = element.LocalPosition with { X = x },
    targetPositionX);

public sealed class SetLocalPositionY(float targetPositionY) : SetTransformProperty<float>(
    static element => element.LocalPosition.Y,
    static (element, y) => element.LocalPosition = element.LocalPosition with { Y = y },
    targetPositionY);

/// <summary>An adjustment of an object's rotation, given as Euler angles in degrees.</summary>
public sealed class SetLocalRotation : SetTransformProperty<Vector3>
{
    public SetLocalRotation(Vector3 targetRotation)
        : base(
            static element => element.LocalAngles, static (element, value) => element.LocalAngles = value,
            targetRotation) =>
        RestoresOnce = true;
}

public sealed class SetScale(Vector3 targetScale) : SetTransformProperty<Vector3>(
    static element => element.LocalScale, static (element, value) => element.LocalScale = value, targetScale);
