using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>An asset that lists the bones of a character to which other objects can be anchored.</summary>
public sealed class Rig : Asset, IValidatable
{
    /// <summary>The full names of the bones. By default, all bones of the skeleton.</summary>
    public string[] boneNames = [.. Skeleton.Names];

    void IValidatable.Validate()
    {
        foreach (string bone in boneNames) Skeleton.IndexOf(bone);
    }
}

/// <summary>An asset that describes the skeleton on which a character's animations play, such as a child's.</summary>
public sealed class Avatar : Asset
{
    /// <summary>The uniform scale of the skeleton, and with it of the body and the length of its steps.</summary>
    [Range(0.1, 10)] public float size = 1;
}

/// <summary>
/// The component on a character's body that offers its bones as scene objects. Bones are only matrices in the animator,
/// so an object that follows one is created when it is first asked for.
/// </summary>
public sealed class RigInfo(Rig rig) : Component
{
    public const string Head = "rig:Head";
    public const string HeadTop = "rig:HeadTop_End";

    readonly Dictionary<string, SceneObject> bones = [];

    /// <summary>Returns the object that follows the bone with the exact name, or null if the rig has none.</summary>
    public SceneObject? GetBone(string boneName)
    {
        if (bones.TryGetValue(boneName, out var bone)) return bone;
        if (!rig.boneNames.Contains(boneName)) return null;

        bone = Object.Add(new SceneObject(boneName) { Components = [new BoneAttachment(boneName)] });
        bones[boneName] = bone;
        return bone;
    }
}
