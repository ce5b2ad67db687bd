using Engine;

namespace Game;

/// <summary>
/// Somebody made from a recipe, who idles until told otherwise: <c>new Person("ada umbrella", mood) { Pose = ["idle", "browse"] }</c>.
/// Whoever moves the object says how fast, and the legs follow. Can be made on any thread.
/// </summary>
public sealed class Person : SceneObject
{
    const float Stride = 0.85f / 0.9f;          // metres a second at which the feet of the clip "walk" stand still on the ground

    static readonly BlobShadow feet = new(default, new(0.42f, 0.34f), 0);

    readonly Queue<string> reactions = [];
    readonly AnimationLayer reaction;

    public Person(string recipe, Mood mood) : this(ModelLibrary.Recipes.BuildSkinned(recipe, mood)) { }

    /// <param name="cycleOffset">From 0 to 1: keeps neighbours from moving in step.</param>
    public Person(Model model, float cycleOffset = 0) : base("person")
    {
        reaction = new("reaction", ChooseReaction);
        List<AnimationLayer> layers = [new("body", ChooseBody), new("second", (_, _) => PoseAt(1)), new("third", (_, _) => PoseAt(2)), reaction];
        bool hasUmbrella = UmbrellaHandler.HasUmbrella(model);
        if (hasUmbrella) layers.Add(new("umbrella", UmbrellaHandler.ChooseClip));
        foreach (var layer in layers) layer.CycleOffset = cycleOffset;

        Add(Animator = new(ModelLibrary.Clips, [.. layers]));
        Add(new SkinnedRenderer { Mesh = new(model.Mesh), Bones = Animator.SkinningMatrices });
        Add(new BlobShadowGroup([feet]) { IsDynamic = true });
        if (!hasUmbrella) return;
        Add(new SphereCollider { Radius = 0.05f });
        Add(new UmbrellaHandler { UmbrellaAnimator = Animator });
    }

    public Animator Animator { get; }

    /// <summary>Up to three clips that play at once while they stand, the later over the earlier.</summary>
    public IReadOnlyList<string> Pose { get; set; } = ["idle"];

    /// <summary>In metres a second. Above 0 they walk.</summary>
    public float Speed { get; set; }

    /// <summary>The speed at which somebody of this size walks at ease.</summary>
    public float WalkSpeed => Stride * LocalScale.X;

    public bool IsReacting => reactions.Count > 0 || reaction.State != "";

    /// <summary>Plays a clip once over the pose, as soon as they stand and are done with the one before.</summary>
    public void React(string clip) => reactions.Enqueue(ModelLibrary.Clips[clip].Name);

    string PoseAt(int i) => Speed <= 0 && i < Pose.Count ? Pose[i] : "";

    string ChooseBody(Animator animator, AnimationLayer layer)
    {
        layer.Speed = Speed > 0 ? Speed / WalkSpeed : 1;
        return Speed > 0 ? "walk" : PoseAt(0);
    }

    string ChooseReaction(Animator animator, AnimationLayer layer)
    {
        if (Speed > 0) return "";
        if (layer.State != "") return layer.HasEnded ? "" : layer.State;
        return reactions.TryDequeue(out string? next) ? next : "";
    }
}
