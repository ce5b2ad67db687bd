using System.Numerics;

namespace Engine;

/// <summary>
/// Moves the bones of a figure. Whoever knows what the figure is up to sets parameters by name; the layers read them and choose
/// their clips. Where two layers move the same bone, the later one has the last word.
/// </summary>
public sealed class Animator(ClipLibrary clips, params AnimationLayer[] layers) : Component
{
    static readonly IterationSafeList<Animator> running = new();

    readonly Dictionary<string, float> parameters = [];
    readonly Dictionary<string, AnimationClip> replacements = [];
    readonly IterationSafeList<BoneAttachment> attached = new();
    readonly BonePose[] pose = [.. BonePose.BindPose], last = new BonePose[Skeleton.BoneCount];
    readonly Matrix4x4[] places = new Matrix4x4[Skeleton.BoneCount];
    readonly (float Left, float Seconds)[] fades = new (float, float)[Skeleton.BoneCount];

    public IReadOnlyList<AnimationLayer> Layers => layers;
    public float Speed { get; set; } = 1;

    /// <summary>Whether the figure stands still while the game is paused.</summary>
    public bool UsesScaledTime { get; set; } = true;

    /// <summary>For each bone the way from a figure that stands straight to this one: what skinned meshes are drawn with.</summary>
    public Matrix4x4[] SkinningMatrices { get; } = new Matrix4x4[Skeleton.BoneCount];

    /// <summary>What clips call out on their way.</summary>
    public event Action<string>? OnClipEvent;

    public void Set(string parameter, float value) => parameters[parameter] = value;
    public void Set(string parameter, bool value) => Set(parameter, value ? 1 : 0);
    public float GetFloat(string parameter) => parameters.GetValueOrDefault(parameter);
    public bool GetBool(string parameter) => GetFloat(parameter) != 0;

    /// <summary>Stays set until a layer takes it.</summary>
    public void SetTrigger(string trigger) => Set(trigger, true);
    public bool ConsumeTrigger(string trigger) => parameters.Remove(trigger);

    public AnimationLayer? FindLayer(string name) => Array.Find(layers, layer => layer.Name == name);

    /// <summary>This figure plays another clip wherever its layers choose the named one.</summary>
    public void OverrideClip(string name, AnimationClip clip)
    {
        replacements[name] = clip;
        foreach (var layer in layers) layer.OverrideClip(name, clip);
    }

    /// <summary>Where a bone is in the world in this frame.</summary>
    public Matrix4x4 BoneToWorld(int bone) => places[bone] * Object.LocalToWorld;

    /// <summary>Begins anew, without a way over from the present pose.</summary>
    public void Rebind()
    {
        foreach (var layer in layers) layer.Reset();
        Array.Clear(fades);
        Advance(0, isSmooth: false);
    }

    /// <summary>Goes on by so much time; 0 takes over at once what was set.</summary>
    public void Advance(float seconds) => Advance(seconds, isSmooth: true);

    protected override void OnEnabled()
    {
        running.Add(this);
        Rebind();
    }

    protected override void OnDisabled() => running.Remove(this);

    internal static void AdvanceAll() =>
        running.ForEach(static it => it.Advance((it.UsesScaledTime ? Clock.Delta : Clock.UnscaledDelta) * it.Speed));

    internal AnimationClip GetClip(string state) => replacements.GetValueOrDefault(state) ?? clips[state];
    internal void RaiseClipEvent(string name) => OnClipEvent.InvokeSafely(name, this);
    internal void Attach(BoneAttachment it) => attached.Add(it);
    internal void Detach(BoneAttachment it) => attached.Remove(it);

    void Advance(float seconds, bool isSmooth)
    {
        foreach (var layer in layers)
        {
            var before = layer.Clip;
            if (layer.UpdateState(this) && isSmooth)
            {
                BeginFade(before, layer.FadeSeconds);
                BeginFade(layer.Clip, layer.FadeSeconds);
            }
            layer.Advance(this, seconds);
        }
        TakePose(seconds);
        // Inverse kinematics and morph targets belong here: they correct the pose before anything follows it.
        PlaceBones();
        attached.ForEach(static it => it.Follow());
    }

    /// <summary>What is seen now melts into what comes, on the bones of this clip alone: legs walk on while an arm does something new.</summary>
    void BeginFade(AnimationClip? clip, float seconds)
    {
        foreach (var (bone, _) in clip?.Tracks ?? []) (last[bone], fades[bone]) = (pose[bone], (seconds, seconds));
    }

    void TakePose(float seconds)
    {
        BonePose.BindPose.CopyTo(pose, 0);
        foreach (var layer in layers) layer.Apply(pose);
        for (int i = 0; i < pose.Length; i++)
        {
            if ((fades[i].Left -= seconds) <= 0) continue;
            float share = fades[i].Left / fades[i].Seconds;
            pose[i] = BonePose.Lerp(pose[i], last[i], share * share * (3 - 2 * share));
        }
    }

    void PlaceBones()
    {
        for (int i = 0; i < pose.Length; i++)
        {
            var place = pose[i].ToParent(Skeleton.JointOffsets[i]);
            if (Skeleton.Parents[i] is >= 0 and var parent) place *= places[parent];
            places[i] = SkinningMatrices[i] = place;
            SkinningMatrices[i].Translation = Vector3.Transform(-Skeleton.BindPositions[i], place);
        }
    }
}
