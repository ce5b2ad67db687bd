using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Attaches components as content does: from text.</summary>
static class WrittenComponents
{
    /// <summary>Attaches a component to an object of the world, and returns it.</summary>
    /// <param name="members">
    /// The component's members as they are written, such as <c>"delay": 2, "onElapsed": "a.B.C"</c>.
    /// </param>
    /// <param name="assets">The assets that it names, each followed by a comma.</param>
    public static T Attach<T>(SceneObject host, string members = "", string assets = "")
        where T : Component, IContentComponent
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("test.json", $$"""
            [ {{assets}}
              { "kind": "ComponentSet", "name": "components_Test", "objects": ["test"], "components":
                  [ { "kind": "{{KindRegistry.NameOf(typeof(T))}}", {{members}} } ] } ]
            """)]);
        var written = (ComponentSet)loader.Assets["components_Test"];
        host.Add(new ComponentHost(() => written.components));
        return host.Get<T>()!;
    }
}
