using Engine;

namespace Game;

/// <summary>
/// A component on the root of a spawned prop that says which asset the prop belongs to, and names the object after it.
/// </summary>
public sealed class SceneObjectBehaviour(SceneObjectContentAtom contentAtom) : Component
{
    public SceneObjectContentAtom ContentAtom => contentAtom;

    protected override void OnCreated() => Object.Name = contentAtom.name;
}
