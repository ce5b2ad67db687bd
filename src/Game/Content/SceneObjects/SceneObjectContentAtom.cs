using Engine;

namespace Game;

/// <summary>
/// An asset that is a conditional prop of a scene, such as a stall on a feast day. Its model is spawned in the scene
/// while its condition holds. Dialogue commands can also spawn and despawn it.
/// </summary>
public sealed class SceneObjectContentAtom : Asset, IContentAtom
{
    // Other assets spell this action "Occured". Saved runs depend on both spellings.
    public const string OC_OCCURRED = "Occurred";

    public required ModelName model;
    public required SceneName sceneName;
    public Conditional conditional = new();

    /// <summary>Whether every spawn of the scene prop is recorded in the playthrough's event history.</summary>
    public bool logOccurrence;

    SceneObjectSpawner? spawner;
    SceneObject? instance;

    public bool IsSpawned => instance.Exists();

    /// <summary>Whether the prop's scene is loaded and the prop's condition holds.</summary>
    public bool IsAvailable => spawner.Exists() && conditional.Evaluate();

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
    }

    /// <summary>Adds the prop's model to its scene, unless it is already there or the scene is not loaded.</summary>
    public void Spawn()
    {
        if (IsSpawned || !spawner.Exists()) return;

        instance = spawner.SpawnModel(model.Name);
        if (logOccurrence) this.SetOccured(OC_OCCURRED);
        Log.Message($"[SceneObject] Spawned {name}.");
    }

    public void Despawn()
    {
        if (!IsSpawned) return;

        instance!.Destroy();
        Log.Message($"[SceneObject] Despawned {name}");
    }

    /// <summary>Replaces the spawned prop with a freshly built model, without recording that as a new spawn.</summary>
    public void Rebuild()
    {
        if (!IsSpawned) return;

        instance!.Destroy();
        instance = spawner!.SpawnModel(model.Name);
    }

    [DialogueCommand]
    static void SpawnSceneObject(string sceneObjectName)
    {
        if (FindOrWarn(sceneObjectName) is not { } atom) return;

        if (atom.IsSpawned) Log.Message($"[Scene Object] {atom.name} is already spawned");
        else if (atom.spawner.Exists()) atom.Spawn();
        else Log.Warning($"[Scene Object] {atom.name} belongs to {atom.sceneName.Address}, which is not loaded");
    }

    [DialogueCommand]
    static void DespawnSceneObject(string sceneObjectName)
    {
        if (FindOrWarn(sceneObjectName) is not { } atom) return;

        if (atom.IsSpawned) atom.Despawn();
        else Log.Message($"[Scene Object] {atom.name} is not spawned");
    }

    static SceneObjectContentAtom? FindOrWarn(string path)
    {
        if (CMSManager.TryGetFirstByPath<SceneObjectContentAtom>(path, out var atom)) return atom;

        Log.Warning($"[Scene Object] Could not find {path}");
        return null;
    }

    void OnConditionChanged(bool holds)
    {
        if (holds) Spawn();
        else Despawn();
    }
}
