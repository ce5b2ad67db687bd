using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Places a model in its scene when it starts. The model is built on a worker thread, and appears when it is ready.
/// </summary>
public sealed class LoadCatalogObject : Component, IContentComponent
{
    public required ModelName model;

    /// <summary>The object below which the model is placed; by default, the component's own.</summary>
    public SceneObject? targetRoot;

    /// <summary>Whether the model stands exactly where its parent is. Otherwise it keeps its place.</summary>
    public bool resetTransformOnSpawn = true;

    protected override void OnStarted() => SceneObjectSpawner.PlaceNear(this, model, built =>
    {
        (targetRoot ?? Object).Add(built, keepWorldTransform: !resetTransformOnSpawn);
        built.GetInParents<BasePainterlyObject>()?.UpdateRendererCollection();
        if (!resetTransformOnSpawn) return;

        built.LocalPosition = Vector3.Zero;
        built.LocalRotation = Quaternion.Identity;
        built.LocalScale = Vector3.One;
    });
}
