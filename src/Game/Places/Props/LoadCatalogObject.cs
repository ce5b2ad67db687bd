using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Places a model in its scene when it starts. The model is built on a worker thread, and appears when it is ready.
/// </summary>
public sealed class LoadCatalogObject(ModelName model) : Component
{
    /// <summary>The object below which the model is placed; by default, the component's own.</summary>
    public SceneObject? targetRoot { get; init; }

    /// <summary>Whether the model stands exactly where its parent is. Otherwise it keeps its place.</summary>
    public bool resetTransformOnSpawn { get; init; } = true;

    protected override async void OnStarted()
    {
        if (Object.GetInParents<SceneObjectSpawner>() is not { } scene)
        {
            Log.Warning($"[{this}] '{model.Name}' cannot be placed outside of a scene");
            return;
        }

        var built = await scene.BuildAsync(model.Name);
        var root = targetRoot ?? Object;
        if (root.IsDestroyed) return;

        root.Add(built, keepWorldTransform: !resetTransformOnSpawn);
        if (!resetTransformOnSpawn) return;

        built.LocalPosition = Vector3.Zero;
        built.LocalRotation = Quaternion.Identity;
        built.LocalScale = Vector3.One;
    }
}
