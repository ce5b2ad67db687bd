using Engine;

namespace Game;

/// <summary>
/// The name of an animation clip in <c>content/clips</c>. Converting an unknown name throws, which fails the load.
/// </summary>
public readonly record struct ClipName(AnimationClip Clip)
{
    public static implicit operator ClipName(string name) => new(ModelLibrary.Clips[name]);
}
