using Engine;

namespace Game;

/// <summary>Sits on the root of a scene and lets everything come and go that content has put there.</summary>
public sealed class SceneObjects(string sceneName) : Component
{
    SceneObjectContentAtom[] atoms = [];

    protected override void OnCreated()
    {
        atoms = [.. CMSManager.GetAtomsOfType<SceneObjectContentAtom>().Where(atom => atom.sceneName.Equals(sceneName, StringComparison.OrdinalIgnoreCase))];
        foreach (var atom in atoms) atom.Enter(Object);
    }

    protected override void OnDestroyed()
    {
        foreach (var atom in atoms) atom.Leave();
    }
}
