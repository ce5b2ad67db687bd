using Engine;

namespace Game;

/// <summary>Marks where something may stand, while a condition holds.</summary>
public sealed record ConditionalSceneObjectReference(SceneObject SceneObject, Conditional Conditional)
{
    public ConditionalSceneObjectReference(SceneObject sceneObject) : this(sceneObject, new()) { }
}

/// <summary>Something that may stand there; twice the weight is twice the chance.</summary>
public sealed record WeightedSceneObjectReference(Func<SceneObject> SceneObject, DynamicFloat DynamicFloat);

/// <summary>
/// Puts things on some of the places meant for them: other boats, other flowers. What comes, and how many, may depend on the
/// day; it is drawn anew whenever the component is switched on.
/// </summary>
public sealed class RandomObjectDistributor : Component
{
    readonly List<SceneObject> spawnedObjects = [];

    public DynamicFloat Percentage { get; init; } = 1;                  // of the places, from 0 to 1
    public required ConditionalSceneObjectReference[] ConditionalSpawnPoints { get; init; }
    public required WeightedSceneObjectReference[] Spawnables { get; init; }

    protected override void OnEnabled()
    {
        foreach (var old in spawnedObjects) old.Destroy();
        spawnedObjects.Clear();
        var places = Cards.ShuffledDuplicate(ConditionalSpawnPoints.Where(static place => place.Conditional.Evaluate()));
        float wanted = Percentage.GetPercentage(Date.Today) * places.Count;
        foreach (var place in places.Take((int)MathF.Ceiling(wanted)))
            if (Cards.WeightedEntry(Spawnables, static one => one.DynamicFloat.GetPercentage(Date.Today)) is { } chosen)
                spawnedObjects.Add(place.SceneObject.Add(chosen.SceneObject()));
    }
}
