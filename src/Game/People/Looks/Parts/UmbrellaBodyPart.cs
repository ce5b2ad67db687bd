using Engine;

namespace Game;

/// <summary>An umbrella that its character opens while it rains, and carries folded when dry or sheltered.</summary>
public sealed class UmbrellaBodyPart : GrippedBodyPart
{
    const int ShelterLayer = 12;
    const float MinWeatherDensity = 0.1f;
    const float ShelterDistance = 0.1f;         // metres

    /// <summary>The mask of the layers whose colliders give shelter.</summary>
    public uint exclusionLayer = 1 << ShelterLayer;

    /// <summary>The animation layer that poses the arm and the umbrella.</summary>
    [AnimationLayerName] public string targetLayerName = Person.UmbrellaLayer;

    public float animatorLayerWeightInVisitor = 1;

    Animator? animator;
    AnimationLayer? targetLayer;

    bool ShouldBeOpen => WeatherManager.todaysWeather.IsWet()
        && ShaderManager.WeatherDensity > MinWeatherDensity
        && CollisionWorld.OverlapSphere(Object.Position, ShelterDistance, exclusionLayer) is null;

    /// <summary>Creates a box in which characters fold their umbrellas, as soon as their feet are in it.</summary>
    public static SceneObject CreateShelter(Bounds box) => new("shelter")
    {
        Layer = ShelterLayer,
        Components = [new BoxCollider { IsTrigger = true, Centre = box.Centre, Size = box.Size }],
    };

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        base.Init(visualization, part);
        visualization.Body.HoldsUmbrella = true;
        animator = visualization.Body.Animator;
        targetLayer = animator.FindLayer(targetLayerName);
        animator.Set(UmbrellaHandler.OpenParameter, ShouldBeOpen);
    }

    protected override BodyPartIK? FindLimb(List<BodyPartIK> limbs, Predicate<BodyPartIK> isWanted) =>
        limbs.Find(isWanted);

    protected override void OnFixedUpdate()
    {
        if (animator is { IsCulled: false }) animator.Set(UmbrellaHandler.OpenParameter, ShouldBeOpen);
    }

    protected override void OnLateUpdate()
    {
        ApplyHandWeights();
        targetLayer?.Weight = animatorLayerWeightInVisitor;
    }
}
