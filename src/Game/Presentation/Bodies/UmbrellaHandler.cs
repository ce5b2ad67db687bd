using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Opens a character's umbrella when the character's collider enters the trigger volume of the open ground, and folds
/// the umbrella when the collider leaves it.
/// </summary>
public sealed class UmbrellaHandler : Component
{
    /// <summary>The tag of the trigger volumes in which characters keep their umbrellas open.</summary>
    public const string DUCK_AREA = DuckOnCollision.DUCK_AREA;

    /// <summary>The animator parameter that says whether a character's umbrella is open.</summary>
    public const string OpenParameter = "Open";

    // The animator's triggers that unfold and fold the umbrella.
    public const string OpenTrigger = "OpenUmbrella";
    public const string CloseTrigger = "CloseUmbrella";

    const string HoldClip = "umbrella";
    const string FoldClip = "umbrella-fold";
    const string FoldedClip = "umbrella-folded";
    const string UnfoldClip = "umbrella-unfold";

    public required Animator UmbrellaAnimator;

    /// <summary>
    /// Creates the trigger volume over a place's ground in which umbrellas stay open. The volume is lower than a stair
    /// step, so a character who climbs into the shop leaves it.
    /// </summary>
    public static SceneObject CreateOpenGroundTrigger(Bounds ground) => new("open ground")
    {
        Tag = DUCK_AREA,
        LocalPosition = ground.Centre,
        Components = [new BoxCollider { IsTrigger = true, Size = ground.Size + new Vector3(0, 0.1f, 0) }],
    };

    /// <summary>Returns whether a character model has vertices that are skinned to the umbrella's canopy.</summary>
    public static bool HasUmbrella(Model model)
    {
        int canopy = Skeleton.IndexOf("canopy");
        return model.Mesh.Vertices.Exists(vertex => vertex.Bone == canopy);
    }

    /// <summary>
    /// Returns the animation clip that a character's umbrella plays next: holding, folding or unfolding.
    /// </summary>
    public static string ChooseClip(Animator animator, AnimationLayer layer)
    {
        bool shouldOpen = animator.ConsumeTrigger(OpenTrigger);
        bool shouldClose = animator.ConsumeTrigger(CloseTrigger);

        // Walking from one volume straight into the next sets both triggers, and the umbrella stays open.
        if (shouldOpen || shouldClose) animator.Set(OpenParameter, shouldOpen);

        bool isOpen = animator.GetBool(OpenParameter);
        return layer.State switch
        {
            "" => isOpen ? HoldClip : FoldedClip,
            FoldClip or FoldedClip => isOpen ? UnfoldClip : layer.State,
            _ when !isOpen => FoldClip,
            UnfoldClip when !layer.HasEnded => UnfoldClip,
            _ => HoldClip,
        };
    }

    protected override void OnCreated()
    {
        UmbrellaAnimator.SetTrigger(OpenTrigger);

        var collider = Object.Get<Collider>()!;
        collider.OnTriggerEntered += volume => SetTriggerIfOpenGround(volume, OpenTrigger);
        collider.OnTriggerExited += volume => SetTriggerIfOpenGround(volume, CloseTrigger);
    }

    void SetTriggerIfOpenGround(Collider volume, string trigger)
    {
        if (volume.Object.Tag == DUCK_AREA) UmbrellaAnimator.SetTrigger(trigger);
    }
}
