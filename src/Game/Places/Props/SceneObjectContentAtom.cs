using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is a conditional prop of a scene, such as a stall on a feast day. Its model is spawned in the scene
/// while its condition holds. Dialogue commands can also spawn and despawn it. Models are built on a worker thread.
/// </summary>
public sealed class SceneObjectContentAtom : Asset, IContentAtom
{
    // Other assets spell this action "Occured". Saved runs depend on both spellings.
    public const string OC_OCCURRED = "Occurred";

    public required ModelName model;

    /// <summary>The scene where the prop stands, or null if it stands in every place.</summary>
    public SceneName? sceneName;

    public Conditional conditional = new();

    /// <summary>Whether every spawn of the scene prop is recorded in the run's history.</summary>
    public bool logOccurrence;

    /// <summary>
    /// The condition under which the model is built along with the scene, for a prop that appears in view of the
    /// player.
    /// </summary>
    public Conditional preloadConditional = new() { condition = false };

    SceneObjectSpawner? spawner;
    SceneObject? instance;
    SceneObjectDisableBehaviour? disappearing;
    bool shouldBeSpawned, isLoading;

    public bool IsSpawned => instance.Exists();

    /// <summary>Whether the prop's scene is loaded and the prop's condition holds.</summary>
    public bool IsAvailable => spawner.Exists() && conditional.Evaluate();

    /// <summary>Returns whether the prop stands in the scene with the given address. A place has a model.</summary>
    public bool IsIn(string address) => sceneName?.Is(address) ?? ModelLibrary.Recipes.ModelNames.Contains(address);

    /// <summary>
    /// Starts spawning and despawning the prop by its condition, in a scene that has just been created.
    /// </summary>
    public void AttachToScene(SceneObjectSpawner sceneSpawner)
    {
        spawner = sceneSpawner;
        conditional.Setup(OnConditionChanged);
    }

    /// <summary>
    /// Stops watching the condition that spawns and despawns the prop, because its scene is being destroyed.
    /// </summary>
    public void DetachFromScene()
    {
        conditional.Dispose();
        spawner = null;
        instance = null;
        disappearing = null;
        shouldBeSpawned = false;
    }

    /// <summary>
    /// Adds the prop's model to its scene, unless it is already there or the scene is not loaded. The task completes
    /// when the model is there.
    /// </summary>
    public async Task Spawn()
    {
        shouldBeSpawned = true;
        disappearing.Alive?.StopDisable();
        disappearing = null;
        if (isLoading || IsSpawned || !spawner.Exists()) return;

        isLoading = true;
        SceneObjectLoadingFence.AddLoadingProcess();
        try
        {
            // The prop may have to go, or its scene may be left, while its model is being built.
            while (shouldBeSpawned && !IsSpawned && spawner.Alive is { } scene)
            {
                var built = await scene.BuildAsync(model.Name);
                if (!shouldBeSpawned || scene != spawner) continue;

                Place(built);
                if (logOccurrence) this.SetOccured(OC_OCCURRED);
                Log.Message($"[SceneObject] Spawned {name}.");
            }
        }
        finally
        {
            isLoading = false;
            SceneObjectLoadingFence.RemoveLoadingProcess();
        }
    }

    /// <summary>
    /// Removes the prop's model from its scene. One that has a <see cref="SceneObjectDisableBehaviour"/> goes when that
    /// says so, unless the prop is to stay after all.
    /// </summary>
    public void Despawn()
    {
        shouldBeSpawned = false;
        if (!IsSpawned || disappearing.Exists()) return;

        disappearing = instance!.GetInChildren<SceneObjectDisableBehaviour>();
        if (disappearing is null) Remove();
        else disappearing.StartDisable(RemoveInNextFrame);
    }

    /// <summary>Replaces the spawned prop with a freshly built model, without recording that as a new spawn.</summary>
    public void Rebuild()
    {
        if (!IsSpawned) return;

        instance!.Destroy();
        if (shouldBeSpawned) Place(spawner!.Build(model.Name));
    }

    /// <summary>Spawns a prop, whatever its condition says, and waits until it is there.</summary>
    [DialogueCommand]
    static IEnumerator SpawnSceneObject([NameOf<SceneObjectContentAtom>] string sceneObjectName)
    {
        if (FindOrWarn(sceneObjectName) is not { } atom) yield break;

        if (atom.IsSpawned)
        {
            Log.Message($"[Scene Object] {atom.name} is already spawned");
        }
        else if (!atom.spawner.Exists())
        {
            string scene = atom.sceneName?.Address ?? "a place";
            Log.Warning($"[Scene Object] {atom.name} belongs to {scene}, which is not loaded");
        }
        else
        {
            _ = atom.Spawn();
            yield return SceneObjectLoadingFence.LoadingFence();
        }
    }

    /// <summary>Removes a prop, whatever its condition says.</summary>
    [DialogueCommand]
    static IEnumerator DespawnSceneObject([NameOf<SceneObjectContentAtom>] string sceneObjectName)
    {
        if (FindOrWarn(sceneObjectName) is not { } atom) yield break;

        if (!atom.IsSpawned) Log.Message($"[Scene Object] {atom.name} is not spawned");
        atom.Despawn();
        yield return SceneObjectLoadingFence.LoadingFence();
    }

    static SceneObjectContentAtom? FindOrWarn(string path)
    {
        if (CMSManager.TryGetFirstByPath<SceneObjectContentAtom>(path, out var atom)) return atom;

        Log.Warning($"[Scene Object] Could not find {path}");
        return null;
    }

    /// <summary>Removes the prop's model when that has told others that it is gone.</summary>
    async void RemoveInNextFrame()
    {
        await new Frames(1);
        Remove();
    }

    void Remove()
    {
        if (shouldBeSpawned || !IsSpawned) return;

        instance!.Destroy();
        Log.Message($"[SceneObject] Despawned {name}");
    }

    void Place(SceneObject built)
    {
        built.Add(new SceneObjectBehaviour(this));
        ComponentSet.AddTo(built, name);
        instance = spawner!.Place(built, model.Name);
    }

    void OnConditionChanged(bool holds)
    {
        if (holds) _ = Spawn();
        else Despawn();
    }
}
