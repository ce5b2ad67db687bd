using System.Numerics;
using static System.FormattableString;

namespace Engine;

/// <summary>
/// Collects the keyframes of one animation clip from its source lines, and bakes them to evenly spaced samples with
/// monotone cubic interpolation.
/// </summary>
sealed class ClipBaker
{
    static readonly Vector3 mirrorX = new(-1, 1, 1);

    readonly string name;
    readonly float seconds;
    readonly bool isLooping;
    readonly bool isMirrored;
    readonly SortedDictionary<int, List<Keyframe>> keyframesByBone = [];
    readonly List<AnimationClip.ClipEvent> events = [];

    /// <summary>
    /// Reads one animation clip from the lines of a clip file: its header, keyframes and events. Throws a
    /// <see cref="ContentError"/> for a mistake in them.
    /// </summary>
    public ClipBaker(IReadOnlyList<Clause> lines)
    {
        var header = lines[0];
        name = header.Words[0];
        seconds = header[0];
        isLooping = header.Has("loop");
        isMirrored = header.Has("mirrored");

        bool needsLength = isLooping || isMirrored;
        if (seconds < 0 || (seconds == 0 && needsLength))
            throw header.Line.Error("this clip needs a length above 0 seconds");

        float time = 0;
        foreach (var line in lines.Skip(1))
        {
            if (line.Name == "key") time = ReadKeyTime(line);
            else if (line.Name == "call") AddEvent(line.Words[0], time);
            else ReadBoneLine(line, time);
        }

        if (keyframesByBone.Count + events.Count == 0) throw header.Line.Error("this clip has no keyframes or events");
    }

    public AnimationClip Bake()
    {
        var tracks = keyframesByBone.Select(pair => new AnimationClip.Track(pair.Key, BakeSamples(pair.Value)));
        return new(name, seconds, isLooping, [.. events], [.. tracks]);
    }

    float ReadKeyTime(Clause line)
    {
        float time = line[0];
        if (time < 0 || time > seconds)
            throw line.Line.Error(Invariant($"the key is outside of the clip, which lasts {seconds} s"));
        if (isLooping && time == seconds)
            throw line.Line.Error("the end of a looping clip is its start: write this key at 0");

        return time;
    }

    void AddEvent(string eventName, float time)
    {
        events.Add(new(time, eventName));
        if (isMirrored) events.Add(new(GetHalfCycleLater(time), eventName));
    }

    void ReadBoneLine(Clause line, float time)
    {
        int bone = Skeleton.IndexOf(line.Name);
        var keyframe = new Keyframe(time, line.Vector, line.VectorOf("at"), line.Scale);
        AddKeyframe(bone, keyframe, line.Line);
        if (!isMirrored) return;

        AddKeyframe(Skeleton.GetMirroredBone(bone), keyframe.MirroredAt(GetHalfCycleLater(time)), line.Line);
    }

    float GetHalfCycleLater(float time) => (time + seconds / 2) % seconds;

    void AddKeyframe(int bone, Keyframe keyframe, ContentLine line)
    {
        keyframesByBone.TryAdd(bone, []);
        var keyframes = keyframesByBone[bone];

        if (keyframes.Exists(other => MathF.Abs(other.Time - keyframe.Time) < 0.001f))
            throw line.Error(Invariant($"'{line.Words[0]}' has two keyframes at {keyframe.Time}"));
        keyframes.Add(keyframe);
    }

    /// <summary>Interpolates one bone's keyframes, and returns its poses at the clip's sample rate.</summary>
    BonePose[] BakeSamples(List<Keyframe> keyframes)
    {
        keyframes.Sort((a, b) => a.Time.CompareTo(b.Time));

        // With a cycle before and after it, a loop is smooth where it wraps around.
        if (isLooping) keyframes = [.. Shift(keyframes, -seconds), .. keyframes, .. Shift(keyframes, seconds)];

        var degrees = CreateCurves(keyframes, keyframe => keyframe.Degrees);
        var translation = CreateCurves(keyframes, keyframe => keyframe.Translation);
        var scale = CreateCurves(keyframes, keyframe => keyframe.Scale);

        // One sample lies beyond the end, so that playback always has a next sample to interpolate towards.
        var samples = new BonePose[(int)(seconds * AnimationClip.SamplesPerSecond) + 2];
        for (int i = 0; i < samples.Length; i++)
        {
            float time = i / (float)AnimationClip.SamplesPerSecond;
            var rotation = ToQuaternion(Evaluate(degrees, time));
            samples[i] = new(rotation, Evaluate(translation, time) * mirrorX, Evaluate(scale, time));
        }
        return samples;
    }

    static IEnumerable<Keyframe> Shift(List<Keyframe> keyframes, float offset) =>
        keyframes.Select(keyframe => keyframe with { Time = keyframe.Time + offset });

    /// <summary>Creates the x, y and z animation curves of one vector channel of a bone's keyframes.</summary>
    static Curve[] CreateCurves(List<Keyframe> keyframes, Func<Keyframe, Vector3> channel)
    {
        return [CreateCurve(0), CreateCurve(1), CreateCurve(2)];

        Curve CreateCurve(int axis) =>
            CreateMonotoneCurve([.. keyframes.Select(keyframe => (keyframe.Time, channel(keyframe)[axis]))]);
    }

    static Vector3 Evaluate(Curve[] curves, float time) =>
        new(curves[0].Evaluate(time), curves[1].Evaluate(time), curves[2].Evaluate(time));

    /// <summary>Creates a cubic curve through keys that is flat at its extremes and so never overshoots.</summary>
    static Curve CreateMonotoneCurve((float Time, float Value)[] keys)
    {
        return new([.. keys.Select((key, i) => new[] { key.Time, key.Value, Tangent(i), Tangent(i) })]);

        float Tangent(int i)
        {
            if (i == 0 || i == keys.Length - 1) return 0;

            float before = SlopeBefore(i), after = SlopeBefore(i + 1);
            bool isExtreme = before * after <= 0;
            return isExtreme ? 0 : 2 * before * after / (before + after);       // the harmonic mean
        }

        float SlopeBefore(int i) => (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time);
    }

    /// <summary>
    /// Converts a bone's Euler angles as animation files give them (degrees about y, then x, then z, with the x axis
    /// mirrored) to a quaternion in the character's model space.
    /// </summary>
    static Quaternion ToQuaternion(Vector3 degrees)
    {
        var radians = degrees * MathF.PI / 180;
        return Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -radians.Z)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, radians.X)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitY, -radians.Y);
    }

    /// <summary>
    /// A keyframe of one bone as an animation file gives it: time, Euler angles, translation and scale.
    /// </summary>
    readonly record struct Keyframe(float Time, Vector3 Degrees, Vector3 Translation, Vector3 Scale)
    {
        /// <summary>
        /// Returns a copy of the bone's keyframe at another time, mirrored between the body's left and right.
        /// </summary>
        public Keyframe MirroredAt(float time) => new(time, Degrees * -mirrorX, Translation * mirrorX, Scale);
    }
}
