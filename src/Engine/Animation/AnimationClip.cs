namespace Engine;

/// <summary>
/// A movement of some bones, ready to be played: their poses at even steps of time. Bones that it does not name are left to
/// others. A clip without length is a pose that is held.
/// </summary>
public sealed class AnimationClip
{
    internal const int SamplesPerSecond = 30;

    internal readonly record struct Track(int Bone, BonePose[] Samples);
    internal readonly record struct ClipEvent(float Time, string Name);

    internal AnimationClip(string name, float seconds, bool loops, ClipEvent[] calls, Track[] tracks) =>
        (Name, Seconds, IsLooping, Events, Tracks) = (name, seconds, loops, calls, tracks);

    public string Name { get; }
    public float Seconds { get; }
    public bool IsLooping { get; }

    /// <summary>What is called out on the way: a step on the ground, a page turned.</summary>
    internal ClipEvent[] Events { get; }
    internal Track[] Tracks { get; }

    /// <summary>Moves a pose towards this clip at a time, all the way with a weight of 1.</summary>
    internal void Apply(BonePose[] pose, float time, float weight)
    {
        float position = Math.Clamp(time, 0, Seconds) * SamplesPerSecond;
        int step = (int)position;
        foreach (var (bone, steps) in Tracks)
        {
            var here = BonePose.Lerp(steps[step], steps[step + 1], position - step);
            pose[bone] = weight >= 1 ? here : BonePose.Lerp(pose[bone], here, weight);
        }
    }
}
