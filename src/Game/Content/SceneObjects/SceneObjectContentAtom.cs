using Engine;

namespace Game;

/// <summary>
/// A part of a place that comes and goes: a stall on Band Day, a hat on the stone reader. It stands in its scene while its
/// condition holds, and a dialogue may bring it or take it away in between.
/// </summary>
public sealed class SceneObjectContentAtom : Asset, IContentAtom
{
    public const string OC_OCCURRED = "Occurred";       // spelled unlike its sisters, and saved that way

    public required ModelName model;
    public required SceneName sceneName;
    public Conditional conditional = new();
    public bool logOccurrence;

    SceneObjectSpawner? scene;
    SceneObject? spawned;

    public bool IsSpawned => spawned.Exists();
    public bool IsAvailable => scene.Exists() && conditional.Evaluate();

    /// <summary>The scene is there: from now on the object follows its condition.</summary>
    public void AttachToScene(SceneObjectSpawner newScene)
    {
        scene = newScene;
        conditional.Setup(OnConditionChanged);
    }

    public void DetachFromScene()
    {
        conditional.Dispose();
        (scene, spawned) = (null, null);
    }

    public void Spawn()
    {
        if (IsSpawned || !scene.Exists()) return;
        spawned = scene.SpawnModel(model.Name);
        if (logOccurrence) this.SetOccured(OC_OCCURRED);
        Log.Message($"[SceneObject] Spawned {name}.");
    }

    public void Despawn()
    {
        if (!IsSpawned) return;
        spawned!.Destroy();
        Log.Message($"[SceneObject] Despawned {name}");
    }

    public void Rebuild()
    {
        if (!IsSpawned) return;
        spawned!.Destroy();
        spawned = scene!.SpawnModel(model.Name);
    }

    [DialogueCommand]
    static void SpawnSceneObject(string sceneObjectName)
    {
        if (Find(sceneObjectName) is not { } atom) return;
        if (atom.IsSpawned) Log.Message($"[Scene Object] {atom.name} is already spawned");
        else if (!atom.scene.Exists()) Log.Warning($"[Scene Object] {atom.name} belongs to {atom.sceneName.Address}, and the player is elsewhere");
        else atom.Spawn();
    }

    [DialogueCommand]
    static void DespawnSceneObject(string sceneObjectName)
    {
        if (Find(sceneObjectName) is not { } atom) return;
        if (atom.IsSpawned) atom.Despawn();
        else Log.Message($"[Scene Object] {atom.name} is not spawned");
    }

    static SceneObjectContentAtom? Find(string path)
    {
        if (CMSManager.TryGetFirstByPath<SceneObjectContentAtom>(path, out var atom)) return atom;
        Log.Warning($"[Scene Object] Could not find {path}");
        return null;
    }

    void OnConditionChanged(bool isWanted)
    {
        if (isWanted) Spawn(); else Despawn();
    }
}
