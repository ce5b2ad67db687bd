using Engine;
using Framework;

namespace Game;

/// <summary>A spawn point for randomly distributed props, which is usable while its condition holds.</summary>
public sealed class ConditionalSceneObjectReference
{
    /// <summary>The object where a prop may stand.</summary>
    public required SceneObject sceneObject;

    public Conditional conditional = new();
}

/// <summary>A randomly distributed prop.</summary>
public sealed class WeightedSceneObjectReference
{
    public required ModelName sceneObject;

    /// <summary>The weight of the prop in the random pick.</summary>
    public DynamicFloat dynamicFloat = 1;

    public static implicit operator WeightedSceneObjectReference(string model) => new() { sceneObject = model };
}

/// <summary>
/// A component that spawns randomly picked props, such as boats or flowers, on a random subset of its spawn points. It
/// replaces the props each time it is enabled.
/// </summary>
public sealed class RandomObjectDistributor : Component, IContentComponent
{
    readonly List<SceneObject> spawnedObjects = [];
    int distributions;

    /// <summary>
    /// The fraction of the usable spawn points that get a prop, from 0 to 1. The count is rounded up.
    /// </summary>
    public DynamicFloat percentage = 1;

    public required ConditionalSceneObjectReference[] conditionalSpawnPoints;
    public required WeightedSceneObjectReference[] spawnables;

    protected override void OnEnabled()
    {
        Clear();
        distributions++;

        var usablePoints = conditionalSpawnPoints.Where(static point => point.conditional.Evaluate());
        var points = Cards.ShuffledDuplicate(usablePoints);
        int count = (int)MathF.Ceiling(percentage.GetPercentage(Date.Today) * points.Count);
        foreach (var point in points.Take(count))
        {
            var chosen = Cards.WeightedEntry(spawnables, static prop => prop.dynamicFloat.GetPercentage(Date.Today));
            if (chosen is not null) Spawn(chosen.sceneObject, point.sceneObject);
        }
    }

    protected override void OnDestroyed() => Clear();

    void Clear()
    {
        foreach (var spawned in spawnedObjects) spawned.Destroy();
        spawnedObjects.Clear();
    }

    /// <summary>
    /// Puts a prop where a spawn point is, but not below it in the tree, where it would be scaled and hidden with it.
    /// </summary>
    void Spawn(ModelName model, SceneObject point)
    {
        int distribution = distributions;
        SceneObjectSpawner.PlaceNear(this, model, prop =>
        {
            if (distribution != distributions) return;

            (prop.Position, prop.Rotation) = (point.Position, point.Rotation);
            spawnedObjects.Add(Object.Root.Add(prop, keepWorldTransform: true));
        });
    }
}
