using System.Numerics;
using Engine;

namespace Game;

/// <summary>The component on a character's root object that finds the character's bones by name.</summary>
public sealed class BoneProvider : Component
{
    /// <summary>Returns an object that follows the bone with the exact name, such as "rig:HeadTop_End".</summary>
    public SceneObject? GetBone(string boneName) => throw new NotImplementedException();

    /// <summary>Returns an object that follows the head's joint, which lies at the chin.</summary>
    public SceneObject? GetHead() => throw new NotImplementedException();

    /// <summary>Returns the world position above the character's root at the height of the head's joint.</summary>
    public Vector3 GetCenteredHeadPosition() => throw new NotImplementedException();
}
