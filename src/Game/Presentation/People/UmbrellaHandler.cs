using System.Numerics;
using Engine;

namespace Game;

/// <summary>Keeps an umbrella open on open ground, and folds it when the collider on its object leaves that.</summary>
public sealed class UmbrellaHandler : Component
{
    public const string DUCK_AREA = "DuckArea";

    const string Open = "OpenUmbrella", Close = "CloseUmbrella";                                    // triggers
    const string Held = "umbrella", Folding = "umbrella-fold", Unfolding = "umbrella-unfold";       // clips

    public required Animator UmbrellaAnimator;

    /// <summary>The open ground of a place. It is lower than a step, so whoever climbs into the shop has left it.</summary>
    public static SceneObject CreateOpenGroundTrigger(Bounds ground) => new("open ground")
    {
        Tag = DUCK_AREA, LocalPosition = ground.Centre, Components = [new BoxCollider { IsTrigger = true, Size = ground.Size + new Vector3(0, 0.1f, 0) }],
    };

    /// <summary>Whether a figure carries an umbrella.</summary>
    public static bool HasUmbrella(Model figure)
    {
        int canopy = Skeleton.IndexOf("canopy");
        return figure.Mesh.Vertices.Exists(vertex => vertex.Bone == canopy);
    }

    /// <summary>What the arm with the umbrella makes of the triggers. From one area straight into the next, it stays up.</summary>
    public static string ChooseClip(Animator animator, AnimationLayer layer) => (animator.ConsumeTrigger(Open), animator.ConsumeTrigger(Close), layer.State) switch
    {
        (true, _, Folding) => Unfolding,
        (false, true, _) or (_, _, Folding) => Folding,
        (_, _, Unfolding) when !layer.HasEnded => Unfolding,
        _ => Held,
    };

    protected override void OnCreated()
    {
        var feet = Object.Get<Collider>()!;
        feet.OnTriggerEntered += volume => SetFor(volume, Open);
        feet.OnTriggerExited += volume => SetFor(volume, Close);
    }

    protected override void OnStarted() => UmbrellaAnimator.SetTrigger(Open);

    void SetFor(Collider volume, string trigger)
    {
        if (volume.Object.Tag == DUCK_AREA) UmbrellaAnimator.SetTrigger(trigger);
    }
}
