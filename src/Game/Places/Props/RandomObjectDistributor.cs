using Engine;
using Framework;

namespace Game;

/// <summary>A spawn point for randomly distributed props, which is usable while its condition holds.</summary>
public sealed record ConditionalSceneObjectReference(SceneObject sceneObject, Conditional conditional)
{
    public ConditionalSceneObjectReference(SceneObject sceneObject) : this(sceneObject, new()) { }
}

/// <summary>A template of a randomly distributed prop, with its weight in the random pick.</summary>
public sealed record WeightedSceneObjectReference(Func<SceneObject> sceneObject, DynamicFloat dynamicFloat);

/// <summary>
/// A component that spawns randomly picked props, such as boats or flowers, on a random subset of its spawn points. It
/// replaces the props each time it is enabled.
/// </summary>
public sealed class RandomObjectDistributor : Component
{
    readonly List<SceneObject> spawnedObjects = [];

    /// <summary>
    /// The fraction of the usable spawn points that get a prop, from 0 to 1. The count is rounded up.
    /// </summary>
    public DynamicFloat percentage { get; init; } = 1;

    public required ConditionalSceneObjectReference[] conditionalSpawnPoints { get; init; }
    public required WeightedSceneObjectReference[] spawnables { get; init; }

    protected override void OnEnabled()
    {
        foreach (var spawned in spawnedObjects) spawned.Destroy();
        spawnedObjects.Clear();

        var usablePoints = conditionalSpawnPoints.Where(static point => point.conditional.Evaluate());
        var points = Cards.ShuffledDuplicate(usablePoints);
        int count = (int)MathF.Ceiling(percentage.GetPercentage(Date.Today) * points.Count);
        foreach (var point in points.Take(count))
        {
            var chosen = Cards.WeightedEntry(spawnables, static prop => prop.dynamicFloat.GetPercentage(Date.Today));
            if (chosen is not null) Spawn(chosen.sceneObject(), point.sceneObject);
        }
    }

    /// <summary>
    /// Puts a prop where a spawn point is, but not below it in the tree, where it would be scaled and hidden with it.
    /// </summary>
    void Spawn(SceneObject prop, SceneObject point)
    {
        (prop.Position, prop.Rotation) = (point.Position, point.Rotation);
        spawnedObjects.Add(Object.Root.Add(prop, keepWorldTransform: true));
    }
}
