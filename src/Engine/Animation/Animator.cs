using System.Numerics;

namespace Engine;

/// <summary>
/// The component that plays layered skeletal animation on a character and computes its skinning matrices. Game code
/// sets named parameters, and the layers read them to choose their clips. Later layers override earlier ones.
/// </summary>
public sealed class Animator(ClipLibrary clips, params AnimationLayer[] layers) : Component
{
    static readonly IterationSafeList<Animator> running = new();

    readonly Dictionary<string, float> parameters = [];
    readonly Dictionary<string, AnimationClip> clipOverrides = [];
    readonly IterationSafeList<BoneAttachment> attachments = new();
    readonly BonePose[] pose = [.. BonePose.BindPose];
    readonly BonePose[] finalPose = new BonePose[Skeleton.BoneCount];      // with corrections
    readonly Dictionary<int, Vector3> boneScales = [];
    readonly Dictionary<int, Quaternion> boneRotations = [];
    readonly InverseKinematics inverseKinematics = new();
    readonly Crossfade[] crossfades = new Crossfade[Skeleton.BoneCount];
    readonly Matrix4x4[] boneToModel = new Matrix4x4[Skeleton.BoneCount];

    public IReadOnlyList<AnimationLayer> Layers => layers;

    /// <summary>The playback speed of all the animator's layers; 1 is normal speed.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the animation follows the game's time scale, and so stops while the game is paused.</summary>
    public bool UsesScaledTime { get; set; } = true;

    /// <summary>
    /// Whether the skeleton keeps the pose of the last <see cref="Rebind"/>, which saves nearly all the cost of a body
    /// that nobody sees. The layers still change state and raise their events.
    /// </summary>
    public bool IsCulled { get; set; }

    /// <summary>For each bone, the skinning matrix from the bind pose to the current one.</summary>
    public Matrix4x4[] SkinningMatrices { get; } = new Matrix4x4[Skeleton.BoneCount];

    /// <summary>Raised with the name of an animation event, such as "step", when a playing clip passes it.</summary>
    public event Action<string>? OnClipEvent;

    /// <summary>Raised with the name of an animation trigger when it is set.</summary>
    public event Action<string>? OnTriggerSet;

    /// <summary>
    /// Raised after the clips have posed the skeleton, for listeners to set goals for hands and feet.
    /// </summary>
    public event Action<InverseKinematics>? OnIKPass;

    public void Set(string parameter, float value) => parameters[parameter] = value;
    public void Set(string parameter, bool value) => Set(parameter, value ? 1 : 0);
    public float GetFloat(string parameter) => parameters.GetValueOrDefault(parameter);
    public bool GetBool(string parameter) => GetFloat(parameter) != 0;

    /// <summary>Sets an animation trigger parameter, which stays set until a layer consumes it.</summary>
    public void SetTrigger(string trigger)
    {
        Set(trigger, true);
        OnTriggerSet.InvokeSafely(trigger, this);
    }

    /// <summary>Clears an animation trigger parameter, and returns whether it was set.</summary>
    public bool ConsumeTrigger(string trigger) => parameters.Remove(trigger);

    /// <summary>Sets the phase of all layers' looping clips; see <see cref="AnimationLayer.CycleOffset"/>.</summary>
    public void SetCycleOffset(float offset)
    {
        foreach (var layer in layers) layer.CycleOffset = offset;
    }

    /// <summary>Adds a layer that overrides those below it.</summary>
    public void AddLayer(AnimationLayer layer) => layers = [.. layers, layer];

    public AnimationLayer? FindLayer(string name) => Array.Find(layers, layer => layer.Name == name);

    /// <summary>Returns whether the animator has a layer of a name, and a clip for a state to play there.</summary>
    public bool HasState(string layerName, string state) =>
        FindLayer(layerName) is not null && (clipOverrides.ContainsKey(state) || clips.Contains(state));

    /// <summary>Makes this animator play another clip whenever one of its layers is in the named state.</summary>
    public void OverrideClip(string state, AnimationClip clip)
    {
        clipOverrides[state] = clip;
        foreach (var layer in layers) layer.OverrideClip(state, clip);
    }

    /// <summary>Ends all that <see cref="OverrideClip"/> has done, from the next state of each layer on.</summary>
    public void ResetClips() => clipOverrides.Clear();

    /// <summary>
    /// Multiplies the animated scale of a bone from now on. A scale of 0 hides what is skinned to it.
    /// </summary>
    public void SetBoneScale(int bone, Vector3 scale) => boneScales[bone] = scale;

    /// <summary>Rotates a bone, on top of its animation, from now on.</summary>
    public void SetBoneRotation(int bone, Quaternion rotation) => boneRotations[bone] = rotation;

    /// <summary>Returns the world transform of a bone in the current pose.</summary>
    public Matrix4x4 BoneToWorld(int bone) => boneToModel[bone] * Object.LocalToWorld;

    /// <summary>Restarts all animation layers and snaps the skeleton to their pose, without a crossfade.</summary>
    public void Rebind()
    {
        foreach (var layer in layers) layer.Reset();
        Array.Clear(crossfades);
        AdvanceLayers(0, canCrossfade: false);
        UpdatePose(0);
    }

    /// <summary>Advances the animation and updates the pose. With 0 seconds, only transitions are evaluated.</summary>
    public void Advance(float seconds)
    {
        AdvanceLayers(seconds, canCrossfade: !IsCulled);
        if (!IsCulled) UpdatePose(seconds);
    }

    protected override void OnEnabled()
    {
        running.Add(this);
        Rebind();
    }

    protected override void OnDisabled() => running.Remove(this);

    /// <summary>Advances every enabled animator by the duration of the current frame.</summary>
    internal static void AdvanceAll() => running.ForEach(static animator =>
    {
        float seconds = animator.UsesScaledTime ? Clock.Delta : Clock.UnscaledDelta;
        animator.Advance(seconds * animator.Speed);
    });

    internal AnimationClip GetClip(string state) => clipOverrides.GetValueOrDefault(state) ?? clips[state];
    internal void RaiseClipEvent(string name) => OnClipEvent.InvokeSafely(name, this);
    internal void Attach(BoneAttachment attachment) => attachments.Add(attachment);
    internal void Detach(BoneAttachment attachment) => attachments.Remove(attachment);

    void AdvanceLayers(float seconds, bool canCrossfade)
    {
        foreach (var layer in layers)
        {
            var previousClip = layer.Clip;
            bool hasChanged = layer.UpdateState(this);
            if (hasChanged && canCrossfade)
            {
                BeginCrossfade(previousClip, layer.FadeSeconds);
                BeginCrossfade(layer.Clip, layer.FadeSeconds);
            }
            layer.Advance(this, seconds);
        }
    }

    void UpdatePose(float seconds)
    {
        EvaluatePose(seconds);

        // Corrections work on a copy, because the next crossfade must start from the pose that the clips made.
        pose.CopyTo(finalPose, 0);
        foreach (var (bone, scale) in boneScales)
            finalPose[bone] = pose[bone] with { Scale = pose[bone].Scale * scale };
        foreach (var (bone, rotation) in boneRotations)
            finalPose[bone] = finalPose[bone] with { Rotation = finalPose[bone].Rotation * rotation };
        UpdateMatrices();

        if (OnIKPass is not null)
        {
            inverseKinematics.Reset(finalPose, boneToModel, Object);
            OnIKPass.InvokeSafely(inverseKinematics, this);
            inverseKinematics.Solve(finalPose, boneToModel, Object);
            UpdateMatrices();
        }
        attachments.ForEach(static attachment => attachment.Follow());
    }

    /// <summary>
    /// Starts a crossfade from the current pose on only the bones that a clip animates, so that the legs keep walking
    /// while an arm changes its clip.
    /// </summary>
    void BeginCrossfade(AnimationClip? clip, float seconds)
    {
        foreach (var (bone, _) in clip?.Tracks ?? [])
            crossfades[bone] = new(From: pose[bone], Duration: seconds, SecondsLeft: seconds);
    }

    /// <summary>Blends all animation layers over the bind pose, then advances and applies the crossfades.</summary>
    void EvaluatePose(float seconds)
    {
        BonePose.BindPose.CopyTo(pose, 0);
        foreach (var layer in layers) layer.Apply(pose);

        for (int bone = 0; bone < pose.Length; bone++)
        {
            ref var fade = ref crossfades[bone];
            fade.SecondsLeft -= seconds;
            if (fade.SecondsLeft <= 0) continue;

            float oldPoseWeight = Interpolation.SmoothStep(fade.SecondsLeft / fade.Duration);
            pose[bone] = BonePose.Lerp(pose[bone], fade.From, oldPoseWeight);
        }
    }

    /// <summary>Computes the model-space and skinning matrices of all bones by forward kinematics.</summary>
    void UpdateMatrices()
    {
        for (int bone = 0; bone < pose.Length; bone++)
        {
            var matrix = finalPose[bone].ToParent(Skeleton.JointOffsets[bone]);
            int parent = Skeleton.Parents[bone];
            if (parent >= 0) matrix *= boneToModel[parent];
            boneToModel[bone] = matrix;

            // The bind pose has no rotations, so the inverse bind matrix is just a translation.
            matrix.Translation = Vector3.Transform(-Skeleton.BindPositions[bone], matrix);
            SkinningMatrices[bone] = matrix;
        }
    }

    /// <summary>The state of one bone's crossfade from a frozen pose to the pose of the playing clips.</summary>
    record struct Crossfade(BonePose From, float Duration, float SecondsLeft);
}
