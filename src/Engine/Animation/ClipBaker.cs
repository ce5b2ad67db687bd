using System.Numerics;
using static System.FormattableString;

namespace Engine;

/// <summary>A clip as it was written, key by key, on its way to even steps.</summary>
sealed class ClipBaker
{
    readonly record struct Keyframe(float Time, Vector3 Turn, Vector3 Move, Vector3 Scale)
    {
        public Keyframe Mirrored(float time) => new(time, Turn * new Vector3(1, -1, -1), Move * new Vector3(-1, 1, 1), Scale);
    }

    readonly string name;
    readonly float seconds;
    readonly bool loops;
    readonly SortedDictionary<int, List<Keyframe>> bones = [];
    readonly List<AnimationClip.ClipEvent> calls = [];

    public ClipBaker(IReadOnlyList<Clause> lines)
    {
        (name, seconds, loops) = (lines[0].Words[0], lines[0][0], lines[0].Has("loop"));
        bool isMirrored = lines[0].Has("mirrored");
        if (seconds < 0 || seconds == 0 && (loops || isMirrored)) throw lines[0].Line.Error("a movement needs a length in seconds");
        float time = 0;
        foreach (var line in lines.Skip(1))
        {
            if (line.Name == "key")
            {
                time = line[0];
                if (time < 0 || time > seconds) throw line.Line.Error(Invariant($"the key is outside of the clip, which lasts {seconds} s"));
                if (loops && time == seconds) throw line.Line.Error("a loop ends as it begins, so this is key 0");
            }
            else if (line.Name == "call") calls.Add(new(time, line.Words[0]));
            else
            {
                int bone = Skeleton.IndexOf(line.Name);
                var key = new Keyframe(time, line.Vector, line.VectorOf("at"), line.Scale);
                Add(bone, key, line.Line);
                if (isMirrored) Add(Skeleton.GetMirroredBone(bone), key.Mirrored((time + seconds / 2) % seconds), line.Line);
            }
        }
        if (bones.Count + calls.Count == 0) throw lines[0].Line.Error("nothing happens in this clip");
    }

    public AnimationClip Bake() => new(name, seconds, loops, [.. calls], [.. bones.Select(bone => new AnimationClip.Track(bone.Key, Steps(Smooth(bone.Value))))]);

    /// <summary>One more than the clip is long, as there is always a next step to go towards.</summary>
    BonePose[] Steps(Func<float, BonePose> way) =>
        [.. Enumerable.Range(0, (int)(seconds * AnimationClip.SamplesPerSecond) + 2).Select(step => way(step / (float)AnimationClip.SamplesPerSecond))];

    void Add(int bone, Keyframe key, ContentLine line)
    {
        if (!bones.TryGetValue(bone, out var keys)) bones[bone] = keys = [];
        if (keys.Exists(other => MathF.Abs(other.Time - key.Time) < 0.001f)) throw line.Error(Invariant($"'{line.Words[0]}' has two places at {key.Time}"));
        keys.Add(key);
    }

    /// <summary>A way through the keys that rests at its turning points and never swings beyond them.</summary>
    Func<float, BonePose> Smooth(List<Keyframe> keys)
    {
        keys.Sort((a, b) => a.Time.CompareTo(b.Time));
        if (loops) keys = [.. Shifted(-seconds), .. keys, .. Shifted(seconds)];
        Curve[] turns = Curves(key => key.Turn), moves = Curves(key => key.Move), scales = Curves(key => key.Scale);
        return time => new(ToQuaternion(At(turns, time)), At(moves, time) * new Vector3(-1, 1, 1), At(scales, time));

        IEnumerable<Keyframe> Shifted(float by) => keys.Select(key => key with { Time = key.Time + by });
        Curve[] Curves(Func<Keyframe, Vector3> part) =>
            [.. Enumerable.Range(0, 3).Select(axis => Through([.. keys.Select(key => (key.Time, part(key)[axis]))]))];
        static Vector3 At(Curve[] curves, float time) => new(curves[0].Evaluate(time), curves[1].Evaluate(time), curves[2].Evaluate(time));
    }

    static Curve Through((float Time, float Value)[] keys)
    {
        return new([.. keys.Select((key, i) => new[] { key.Time, key.Value, Slope(i), Slope(i) })]);

        float Slope(int i)
        {
            if (i == 0 || i == keys.Length - 1) return 0;
            float before = Rise(i), after = Rise(i + 1);
            return before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }

        float Rise(int i) => (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time);
    }

    /// <summary>Turned about y first, then x, then z; from the space of recipes to the figure's own.</summary>
    static Quaternion ToQuaternion(Vector3 degrees)
    {
        var angles = degrees * MathF.PI / 180;
        return Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -angles.Z) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, angles.X)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitY, -angles.Y);
    }
}
