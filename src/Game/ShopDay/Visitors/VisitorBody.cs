using Engine;
using Framework;

namespace Game;

/// <summary>Assembles the scene object of a visitor, without its looks.</summary>
public static class VisitorBody
{
    const float MinSpeed = 1.3f, MaxSpeed = 1.42f;      // metres a second
    const float FootRadius = 0.05f;

    /// <summary>
    /// Creates a visitor on a new scene object, with a collider, a path follower and its movement modules. The looks
    /// belong in child objects.
    /// </summary>
    public static Visitor Create()
    {
        var visitor = new Visitor();
        var follower = visitor.pathFollower;
        follower.SetSpeed(Rng.Float(MinSpeed, MaxSpeed));

        PathFollowerModule[] modules =
        [
            new BoostModule(),
            visitor.rightOfWay,
            new AnimatorSpeedModule(visitor, follower),
            new SmoothTurnModule(),
            new FloorFollowerModule { layerMask = FloorRaycaster.FloorLayerMask },
        ];
        foreach (var module in modules) follower.AddModule(module);

        // Trigger volumes feel this collider. It is small, so that it catches no clicks while the visitor is hidden.
        var feet = new SphereCollider { Radius = FootRadius };

        // The modules come first, so that they have looked ahead when the visitor takes a step.
        _ = new SceneObject("visitor") { Components = [.. modules, follower, visitor, feet] };
        return visitor;
    }
}
