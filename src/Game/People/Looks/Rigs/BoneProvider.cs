using System.Numerics;
using Engine;

namespace Game;

/// <summary>The component on a character's root object that finds the character's bones by name.</summary>
public sealed class BoneProvider : Component
{
    /// <summary>The character's rig. If null, it is searched for below this component.</summary>
    public RigInfo? rigInfo;

    public string headName = RigInfo.Head;

    /// <summary>Returns an object that follows the bone with the exact name, or null if there is none.</summary>
    public SceneObject? GetBone(string boneName)
    {
        rigInfo = rigInfo.Alive ?? Object.GetInChildren<RigInfo>();
        if (rigInfo is null) Log.Warning($"No Riginfo was found as child of {Object.Name}");
        return rigInfo?.GetBone(boneName);
    }

    /// <summary>Returns an object that follows the head's joint, which lies at the chin.</summary>
    public SceneObject? GetHead() => GetBone(headName);

    /// <summary>Returns the world position above the character's root at the height of the head's joint.</summary>
    public Vector3 GetCenteredHeadPosition() => Object.Position with { Y = (GetHead() ?? Object).Position.Y };
}
