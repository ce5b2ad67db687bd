using Engine;

namespace Game;

/// <summary>
/// An animated character whose skinned mesh is built from a text description of the model, and who idles by default:
/// <c>new Person("ada umbrella", mood) { Pose = ["idle", "browse"] }</c>. Code that moves the character sets
/// <see cref="Speed"/> to drive the walk cycle. A character can be created on any thread.
/// </summary>
public sealed class Person : SceneObject
{
    const float WalkClipSpeed = 0.85f / 0.9f;   // metres a second at which the feet of the clip "walk" do not slide

    static readonly BlobShadow shadow = new(Position: default, Radius: new(0.42f, 0.34f), Yaw: 0);

    readonly Queue<string> queuedReactions = [];
    readonly AnimationLayer reactionLayer;

    public Person(string recipe, Mood mood) : this(ModelLibrary.Recipes.BuildSkinned(recipe, mood)) { }

    /// <summary>Creates an animated character from a skinned model that is already built.</summary>
    /// <param name="cycleOffset">The starting phase of looping clips, from 0 to 1, to desynchronize a crowd.</param>
    public Person(Model model, float cycleOffset = 0) : base("person")
    {
        bool hasUmbrella = UmbrellaHandler.HasUmbrella(model);
        reactionLayer = new("reaction", ChooseReactionClip);
        List<AnimationLayer> layers =
        [
            new("body", ChooseBodyClip),
            new("second", (_, _) => GetPoseClip(1)),
            new("third", (_, _) => GetPoseClip(2)),
            reactionLayer,
        ];
        if (hasUmbrella) layers.Add(new("umbrella", UmbrellaHandler.ChooseClip));
        foreach (var layer in layers) layer.CycleOffset = cycleOffset;

        Animator = new(ModelLibrary.Clips, [.. layers]);
        Add(Animator);
        Add(new SkinnedRenderer { Mesh = new(model.Mesh), Bones = Animator.SkinningMatrices });
        Add(new BlobShadowGroup([shadow]) { IsDynamic = true });

        if (!hasUmbrella) return;
        Add(new SphereCollider { Radius = 0.05f });
        Add(new UmbrellaHandler { UmbrellaAnimator = Animator });
    }

    public Animator Animator { get; }

    /// <summary>
    /// Up to three animation clips that are layered while the character stands; later clips override earlier ones.
    /// </summary>
    public IReadOnlyList<string> Pose { get; set; } = ["idle"];

    /// <summary>The character's current speed in metres a second. Above 0, the walk cycle plays.</summary>
    public float Speed { get; set; }

    /// <summary>The natural walking speed for the character's scale, in metres a second.</summary>
    public float WalkSpeed => WalkClipSpeed * LocalScale.X;

    /// <summary>Whether a one-shot reaction clip is playing or queued on the character.</summary>
    public bool IsReacting => queuedReactions.Count > 0 || reactionLayer.State != "";

    /// <summary>
    /// Queues an animation clip to play once on top of the character's pose, as soon as the character stands and
    /// earlier reactions have ended. Throws a <see cref="ContentError"/> for an unknown clip.
    /// </summary>
    public void React(string clip) => queuedReactions.Enqueue(ModelLibrary.Clips[clip].Name);

    string GetPoseClip(int index) => Speed <= 0 && index < Pose.Count ? Pose[index] : "";

    string ChooseBodyClip(Animator animator, AnimationLayer layer)
    {
        bool isWalking = Speed > 0;
        layer.Speed = isWalking ? Speed / WalkSpeed : 1;
        return isWalking ? "walk" : GetPoseClip(0);
    }

    string ChooseReactionClip(Animator animator, AnimationLayer layer)
    {
        if (Speed > 0) return "";
        if (layer.State != "") return layer.HasEnded ? "" : layer.State;
        return queuedReactions.TryDequeue(out string? next) ? next : "";
    }
}
