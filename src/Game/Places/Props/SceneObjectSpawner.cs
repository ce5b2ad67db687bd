using Engine;
using Framework;
using static Framework.SceneLoader;

namespace Game;

/// <summary>
/// A component on the root of a scene that hosts the conditional props which content assigns to that scene. During a
/// scene change, their conditions are first asked when the scene is active, just before it fades in.
/// </summary>
/// <param name="address">The scene's address, as assets name it.</param>
/// <param name="light">
/// The lighting that the props' models are built with. Its tags include the place, for which a model can test.
/// </param>
public sealed class SceneObjectSpawner(string address, Mood light) : Component
{
    const int LoadingPriority = 1;

    readonly Dictionary<string, SceneObject> preloadedModels = [];
    SceneObjectContentAtom[] atoms = [];

    /// <summary>Raised with each prop that has been put into the scene, and with the name of its model.</summary>
    public event Action<SceneObject, string>? OnPlaced;

    IEnumerable<SceneObjectContentAtom> Atoms =>
        CMSManager.GetAtomsOfType<SceneObjectContentAtom>().Where(atom => atom.IsIn(address));

    /// <summary>
    /// Builds a model for the scene of a component on a worker thread. The scene does not fade in before it is there.
    /// </summary>
    /// <param name="place">Puts the model into the scene. It is not called once the component is destroyed.</param>
    public static async void PlaceNear(Component component, ModelName model, Action<SceneObject> place)
    {
        if (component.Object.GetInParents<SceneObjectSpawner>() is not { } scene)
        {
            Log.Warning($"[{component}] '{model.Name}' cannot be placed outside of a scene");
            return;
        }

        SceneObjectLoadingFence.AddLoadingProcess();
        try
        {
            var built = await scene.BuildAsync(model.Name);
            if (!component.IsDestroyed) place(built);
        }
        finally
        {
            SceneObjectLoadingFence.RemoveLoadingProcess();
        }
    }

    /// <summary>
    /// Builds and uploads the models of the props that must be able to appear without a pause. Without a window there
    /// are none.
    /// </summary>
    public async Task Preload()
    {
        preloadedModels.Clear();
        if (!Window.IsOpen) return;

        foreach (var atom in Atoms.Where(static atom => atom.preloadConditional.Evaluate()))
        {
            var model = await Task.Run(() => Build(atom.model.Name));
            foreach (var renderer in model.GetAll<MeshRenderer>()) renderer.Mesh!.EnsureUploaded();
            preloadedModels[atom.model.Name] = model;
        }
    }

    /// <summary>Builds a model by name for this scene, on any thread. Without a window it has no shapes.</summary>
    public SceneObject Build(string model) =>
        Window.IsOpen ? Diorama.BuildAddition(model, light) : Diorama.CreateUnseen(model, light);

    /// <summary>
    /// Builds a model by name for this scene on a worker thread. One that was preloaded is there at once, and so is any
    /// without a window.
    /// </summary>
    public Task<SceneObject> BuildAsync(string model)
    {
        if (preloadedModels.Remove(model, out var preloaded)) return Task.FromResult(preloaded);
        return Window.IsOpen ? Task.Run(() => Build(model)) : Task.FromResult(Build(model));
    }

    /// <summary>Puts a model that was built for this scene into it.</summary>
    public SceneObject Place(SceneObject built, string model)
    {
        Object.Add(built);
        OnPlaced?.Invoke(built, model);
        return built;
    }

    protected override void OnCreated()
    {
        atoms = [.. Atoms];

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
        AddAwaitedOperation(LoadingPriority, static async () => await SceneObjectLoadingFence.WhenLoaded());
    }

    void AttachAll()
    {
        foreach (var atom in atoms) atom.AttachToScene(this);
    }

    void RebuildAll()
    {
        foreach (var atom in atoms) atom.Rebuild();
        _ = Preload();
    }
}
