namespace Engine;

/// <summary>The calls to a scene and to assets that content makes when something happens to an object.</summary>
public sealed class SceneCalls
{
    readonly Func<SceneObject, Action> bind;

    internal SceneCalls(Func<SceneObject, Action> bind) => this.bind = bind;

    /// <summary>Makes the calls.</summary>
    /// <param name="host">The object to which it happens, from which the names of others are looked up.</param>
    public void Invoke(SceneObject host) => bind(host)();
}
