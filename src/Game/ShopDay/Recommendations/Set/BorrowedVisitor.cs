using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A visitor who stands on the advice set for as long as time stands still, and the place in the world to which
/// they return.
/// </summary>
readonly record struct BorrowedVisitor(
    SceneObject Body, Vector3 Position, Quaternion Rotation, Vector3 Scale, int Layer)
{
    /// <summary>Gives a visitor the position, rotation, relative size and layer of a spot.</summary>
    public static BorrowedVisitor MoveTo(SceneObject spot, Visitor visitor)
    {
        var body = visitor.Object;
        var borrowed = new BorrowedVisitor(body, body.Position, body.Rotation, body.LocalScale, body.Layer);

        body.Position = spot.Position;
        body.Rotation = spot.Rotation;
        body.LocalScale *= spot.LocalScale;
        body.Layer = spot.Layer;
        return borrowed;
    }

    /// <summary>Puts the visitor back where they were, if they still exist.</summary>
    public void Return()
    {
        if (!Body.Exists()) return;

        Body.Position = Position;
        Body.Rotation = Rotation;
        Body.LocalScale = Scale;
        Body.Layer = Layer;
    }
}
