using Engine;

namespace Game;

/// <summary>Assembles the scene object of a visitor, without its looks.</summary>
public static class VisitorBody
{
    /// <summary>
    /// Creates a visitor on a new scene object, with its path follower and movement modules. The looks go into a child.
    /// </summary>
    public static Visitor Create()
    {
        var visitor = new Visitor();
        _ = new SceneObject("visitor") { Components = [visitor, visitor.pathFollower] };
        return visitor;
    }
}
