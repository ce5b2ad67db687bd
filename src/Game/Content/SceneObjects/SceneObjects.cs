using Engine;

namespace Game;

/// <summary>Sits on the root of a scene and lets everything come and go that content has put there.</summary>
public sealed class SceneObjects(string address, Mood light) : Component
{
    SceneObjectContentAtom[] atoms = [];

    public SceneObject Build(string model) => Object.Add(Diorama.BuildGuests(model, light));

    protected override void OnCreated()
    {
        atoms = [.. CMSManager.GetAtomsOfType<SceneObjectContentAtom>().Where(atom => atom.sceneName.Address == address)];
        foreach (var atom in atoms) atom.Enter(this);
        LocalizationManager.onLanguageChanged += BuildAnew;
    }

    protected override void OnDestroyed()
    {
        LocalizationManager.onLanguageChanged -= BuildAnew;
        foreach (var atom in atoms) atom.Leave();
    }

    /// <summary>There may be words on them.</summary>
    void BuildAnew()
    {
        foreach (var atom in atoms) atom.BuildAnew();
    }
}
