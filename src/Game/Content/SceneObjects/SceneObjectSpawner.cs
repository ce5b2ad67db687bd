using Engine;

namespace Game;

/// <summary>Sits on the root of a scene and lets everything come and go that content has put there.</summary>
public sealed class SceneObjectSpawner(string address, Mood light) : Component
{
    SceneObjectContentAtom[] atoms = [];

    public SceneObject SpawnModel(string model) => Object.Add(Diorama.BuildAddition(model, light));

    protected override void OnCreated()
    {
        atoms = [.. CMSManager.GetAtomsOfType<SceneObjectContentAtom>().Where(atom => atom.sceneName.Address == address)];
        foreach (var atom in atoms) atom.AttachToScene(this);
        LocalizationManager.onLanguageChanged += RebuildAll;
    }

    protected override void OnDestroyed()
    {
        LocalizationManager.onLanguageChanged -= RebuildAll;
        foreach (var atom in atoms) atom.DetachFromScene();
    }

    /// <summary>There may be words on them.</summary>
    void RebuildAll()
    {
        foreach (var atom in atoms) atom.Rebuild();
    }
}
