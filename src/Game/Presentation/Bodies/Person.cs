using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The animated body of every person in the game: one skinned mesh, its animator and its shadow. The mesh is built from
/// a model recipe, as in <c>new Person("ada umbrella", mood) { Pose = ["idle", "browse"] }</c>, or handed in later by
/// a <see cref="CharacterVisualization"/>. Code that moves the person sets <see cref="Speed"/> to drive the walk
/// cycle. A person can be created on any thread.
/// </summary>
public sealed class Person : SceneObject
{
    // The animation states whose clips a look can replace. Each is named after its default clip.
    public const string WalkState = "walk";
    public const string BrowseState = "browse";

    public const string BodyLayer = "body", ActivityLayer = "second", PoseLayer = "third", ReactionLayer = "Standing",
        UmbrellaLayer = "umbrella";

    /// <summary>The names of the animator's layers.</summary>
    public static readonly string[] AnimationLayers =
        [BodyLayer, ActivityLayer, PoseLayer, ReactionLayer, UmbrellaLayer];

    // The animator's parameters for somebody who looks for a book, asks for one, and gets an answer.
    public const string ANIMATOR_SEARCHING = "Searching";
    public const string ANIMATOR_ON_RECOMMENDATION_STARTED = "OnRecommendationStarted";
    public const string ANIMATOR_ON_RECOMMENDED = "OnRecommended";
    public const string ANIMATOR_RECOMMENDATION_EMOTION = "RecommendationEmotion";

    /// <summary>The animator's parameters and triggers that change how a person moves.</summary>
    public static readonly string[] AnimationParameters =
    [
        SpeedParameter, ANIMATOR_SEARCHING, ANIMATOR_ON_RECOMMENDATION_STARTED, ANIMATOR_ON_RECOMMENDED,
        ANIMATOR_RECOMMENDATION_EMOTION, UmbrellaHandler.OpenParameter, UmbrellaHandler.OpenTrigger,
        UmbrellaHandler.CloseTrigger,
    ];

    /// <summary>The height of an ankle above the sole in metres, for a person of size 1.</summary>
    public const float AnkleHeight = 0.05f;

    const string SpeedParameter = "walkSpeed";
    const string TurnState = "shuffle";
    const string AskState = "ask";
    const float WalkClipSpeed = 0.85f / 0.9f;   // metres a second at which the feet of a walk clip do not slide
    const float MinWalkSpeed = 0.05f;           // metres a second

    static readonly BlobShadow shadow = new(Position: default, Radius: new(0.42f, 0.34f), Yaw: 0);

    // The reactions to advice, by the value of the animator's emotion parameter.
    static readonly string[] emotionClips = ["excited", "shrug", "surprised", "sad", "angry"];

    readonly Queue<string> queuedReactions = [];
    readonly AnimationLayer reactionLayer;
    readonly SkinnedRenderer renderer;
    Matrix4x4? previousTransform;
    bool isAsking, isTurningOnTheSpot;

    public Person(string recipe, Mood mood) : this(ModelLibrary.Recipes.BuildSkinned(recipe, mood)) { }

    /// <summary>Creates a person from a skinned model that is already built.</summary>
    /// <param name="cycleOffset">The starting phase of looping clips, from 0 to 1, to desynchronize a crowd.</param>
    public Person(Model model, float cycleOffset = 0) : this(cycleOffset)
    {
        Mesh = Mesh.CreateSkinned(model.Mesh);
        HoldsUmbrella = UmbrellaHandler.HasUmbrella(model);
        if (!HoldsUmbrella) return;

        Add(new SphereCollider { Radius = 0.05f });
        Add(new UmbrellaHandler { UmbrellaAnimator = Animator });
    }

    /// <summary>Creates a person who is invisible until given a <see cref="Mesh"/>.</summary>
    /// <param name="cycleOffset">The starting phase of looping clips, from 0 to 1, to desynchronize a crowd.</param>
    public Person(float cycleOffset = 0) : base("person")
    {
        reactionLayer = new(ReactionLayer, ChooseReactionClip);
        AnimationLayer[] layers =
        [
            new(BodyLayer, ChooseBodyClip),
            new(ActivityLayer, ChooseActivityClip),
            new(PoseLayer, (_, _) => GetPoseClip(2)),
            reactionLayer,
            new(UmbrellaLayer, (animator, layer) => HoldsUmbrella ? UmbrellaHandler.ChooseClip(animator, layer) : ""),
        ];
        foreach (var layer in layers) layer.CycleOffset = cycleOffset;

        Animator = new(ModelLibrary.Clips, layers) { IsCulled = true };
        Animator.OnTriggerSet += PlayGesture;
        renderer = new() { Bones = Animator.SkinningMatrices, Enabled = false };
        Add(Animator);
        Add(renderer);
        Add(new BlobShadowGroup([shadow]) { IsDynamic = true });
        Add(new ProxyShadowCapsule
        {
            Center = new(0, 0.75f, 0),
            Height = 1.5f,
            Radius = 0.3f,
            MaxDistance = 1.2f,
        });
    }

    public Animator Animator { get; }

    /// <summary>The person's skinned mesh. Without one, the skeleton is not posed and costs next to nothing.</summary>
    public Mesh? Mesh
    {
        get => renderer.Mesh;
        set
        {
            renderer.Mesh = value;
            renderer.Enabled = value is not null;
            Animator.IsCulled = value is null;
        }
    }

    /// <summary>
    /// Up to three animation clips that are layered while the character stands; later clips override earlier ones.
    /// </summary>
    public IReadOnlyList<string> Pose { get; set; } = ["idle"];

    /// <summary>Whether the right arm carries an umbrella, open or folded.</summary>
    public bool HoldsUmbrella { get; set; }

    /// <summary>The person's current speed in metres a second: the animator's parameter "walkSpeed".</summary>
    public float Speed
    {
        get => Animator.GetFloat(SpeedParameter);
        set => Animator.Set(SpeedParameter, value);
    }

    /// <summary>The natural walking speed for the character's scale, in metres a second.</summary>
    public float WalkSpeed => WalkClipSpeed * LocalScale.X;

    /// <summary>
    /// The length of the person's steps as a fraction of the animated one, where inverse kinematics shortens them.
    /// Shorter steps are played faster, so that the feet do not slide.
    /// </summary>
    public float StepLength { get; set; } = 1;

    /// <summary>Whether a one-shot reaction clip is playing or queued on the character.</summary>
    public bool IsReacting => queuedReactions.Count > 0 || reactionLayer.State != "";

    /// <summary>Whether the person's legs are walking or turning, as last decided by the animator.</summary>
    public bool IsWalking { get; private set; }

    /// <summary>
    /// Queues an animation clip to play once on top of the character's pose, as soon as the character stands and
    /// earlier reactions have ended. Throws a <see cref="ContentError"/> for an unknown clip.
    /// </summary>
    public void React(string clip) => queuedReactions.Enqueue(ModelLibrary.Clips[clip].Name);

    /// <summary>Takes off all that a look has given to the person. The animator keeps its parameters and layers.</summary>
    public void Undress()
    {
        ClearChildren();
        LocalScale = Vector3.One;
        HoldsUmbrella = false;
        Speed = 0;
        queuedReactions.Clear();
        Animator.ResetClips();
    }

    /// <summary>Plays the clip with a trigger's name once, if there is such a gesture.</summary>
    void PlayGesture(string trigger)
    {
        if (!ModelLibrary.Clips.Gestures.Contains(trigger)) return;

        Animator.ConsumeTrigger(trigger);
        React(trigger);
    }

    string GetPoseClip(int index) => !IsWalking && index < Pose.Count ? Pose[index] : "";

    string ChooseBodyClip(Animator animator, AnimationLayer layer)
    {
        const float MinStepLength = 0.3f;       // below this, quicker steps would be a flutter

        float speed = Speed;
        IsWalking = speed > MinWalkSpeed && !animator.GetBool(ANIMATOR_SEARCHING);
        if (!animator.IsCulled) DetectTurning();

        layer.Speed = 1;
        if (!IsWalking) return GetPoseClip(0);
        if (isTurningOnTheSpot) return TurnState;

        layer.Speed = speed / (WalkSpeed * MathF.Max(StepLength, MinStepLength));
        return WalkState;
    }

    // A frame without any movement, as in a paused game, leaves the answer as it is.
    void DetectTurning()
    {
        var transform = LocalToWorld;
        if (transform == previousTransform) return;

        isTurningOnTheSpot = transform.Translation == previousTransform?.Translation;
        previousTransform = transform;
    }

    string ChooseActivityClip(Animator animator, AnimationLayer layer)
    {
        if (animator.ConsumeTrigger(ANIMATOR_ON_RECOMMENDATION_STARTED)) isAsking = true;
        if (animator.ConsumeTrigger(ANIMATOR_ON_RECOMMENDED))
        {
            isAsking = false;
            React(emotionClips[(int)animator.GetFloat(ANIMATOR_RECOMMENDATION_EMOTION)]);
        }

        if (IsWalking) isAsking = false;
        if (isAsking) return AskState;

        // Whoever moves in unscaled time is on the advice screen, with no shelf in reach.
        bool isBrowsing = !IsWalking && animator.UsesScaledTime && animator.GetBool(ANIMATOR_SEARCHING);
        return isBrowsing ? BrowseState : GetPoseClip(1);
    }

    string ChooseReactionClip(Animator animator, AnimationLayer layer)
    {
        if (IsWalking) return "";
        if (layer.State != "") return layer.HasEnded ? "" : layer.State;
        return queuedReactions.TryDequeue(out string? next) ? next : "";
    }
}
