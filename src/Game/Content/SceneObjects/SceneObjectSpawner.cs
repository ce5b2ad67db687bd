using Engine;

namespace Game;

/// <summary>
/// Component on the root of a scene that hosts the conditional props which content assigns to that scene.
/// </summary>
/// <param name="address">The scene's address, as assets name it.</param>
/// <param name="light">The lighting that the props' models are built with.</param>
public sealed class SceneObjectSpawner(string address, Mood light) : Component
{
    SceneObjectContentAtom[] atoms = [];

    /// <summary>Builds a model by name and adds it to the scene.</summary>
    public SceneObject SpawnModel(string model) => Object.Add(Diorama.BuildAddition(model, light));

    protected override void OnCreated()
    {
        var allAtoms = CMSManager.GetAtomsOfType<SceneObjectContentAtom>();
        atoms = [.. allAtoms.Where(atom => atom.sceneName.Address == address)];
        foreach (var atom in atoms) atom.AttachToScene(this);

        // Models can have localized lettering on them.
        LocalizationManager.onLanguageChanged += RebuildAll;
    }

    protected override void OnDestroyed()
    {
        LocalizationManager.onLanguageChanged -= RebuildAll;
        foreach (var atom in atoms) atom.DetachFromScene();
    }

    void RebuildAll()
    {
        foreach (var atom in atoms) atom.Rebuild();
    }
}
