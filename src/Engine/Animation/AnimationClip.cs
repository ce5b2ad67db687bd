namespace Engine;

/// <summary>
/// A skeletal animation clip, baked to bone poses at a fixed sample rate. A clip moves only the bones that it has
/// tracks for. A clip of length 0 is a static pose.
/// </summary>
public sealed class AnimationClip
{
    internal const int SamplesPerSecond = 30;

    internal AnimationClip(string name, float seconds, bool isLooping, ClipEvent[] events, Track[] tracks)
    {
        Name = name;
        Seconds = seconds;
        IsLooping = isLooping;
        Events = events;
        Tracks = tracks;
    }

    public string Name { get; }

    /// <summary>The length of the animation clip in seconds.</summary>
    public float Seconds { get; }

    public bool IsLooping { get; }

    internal ClipEvent[] Events { get; }
    internal Track[] Tracks { get; }

    /// <summary>Samples the animation clip at a time in seconds, and blends the result into a skeleton pose.</summary>
    /// <param name="weight">From 0, which keeps the pose, to 1, which replaces it on the clip's bones.</param>
    internal void Apply(BonePose[] pose, float time, float weight)
    {
        float position = Math.Clamp(time, 0, Seconds) * SamplesPerSecond;
        int index = (int)position;
        foreach (var (bone, samples) in Tracks)
        {
            var sampled = BonePose.Lerp(samples[index], samples[index + 1], position - index);
            pose[bone] = weight >= 1 ? sampled : BonePose.Lerp(pose[bone], sampled, weight);
        }
    }

    /// <summary>The animation of one bone in a clip, as poses at evenly spaced times.</summary>
    internal readonly record struct Track(int Bone, BonePose[] Samples);

    /// <summary>A named animation event, such as a footstep, at a time in seconds within a clip.</summary>
    internal readonly record struct ClipEvent(float Time, string Name);
}
