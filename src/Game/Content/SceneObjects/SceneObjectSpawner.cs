using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>
/// A component on the root of a scene that hosts the conditional props which content assigns to that scene. During a
/// scene change, their conditions are first asked when the scene is active, just before it fades in.
/// </summary>
/// <param name="address">The scene's address, as assets name it.</param>
/// <param name="light">The lighting that the props' models are built with.</param>
public sealed class SceneObjectSpawner(string address, Mood light) : Component
{
    SceneObjectContentAtom[] atoms = [];

    /// <summary>Builds a model by name and adds it to the scene. Without a window it is an empty object.</summary>
    public SceneObject SpawnModel(string model) =>
        Object.Add(Window.IsOpen ? Diorama.BuildAddition(model, light) : new SceneObject(model));

    protected override void OnCreated()
    {
        var allAtoms = CMSManager.GetAtomsOfType<SceneObjectContentAtom>();
        atoms = [.. allAtoms.Where(atom => atom.sceneName.Is(address))];

        if (LoadingState is SceneLoadingState.ActivatingScene) OnLocationLoadingStateChanged += AttachInNextState;
        else AttachAll();

        // Models can have localized lettering on them.
        LocalizationManager.onLanguageChanged += RebuildAll;
    }

    protected override void OnDestroyed()
    {
        OnLocationLoadingStateChanged -= AttachInNextState;
        LocalizationManager.onLanguageChanged -= RebuildAll;
        foreach (var atom in atoms) atom.DetachFromScene();
    }

    void AttachInNextState(SceneLoadingState _)
    {
        OnLocationLoadingStateChanged -= AttachInNextState;
        AttachAll();
    }

    void AttachAll()
    {
        foreach (var atom in atoms) atom.AttachToScene(this);
    }

    void RebuildAll()
    {
        foreach (var atom in atoms) atom.Rebuild();
    }
}
