using Engine;

namespace Game;

/// <summary>Saves the run when its scene is left.</summary>
public sealed class SaveCaller : Component
{
    protected override void OnDisabled()
    {
        if (GameInitializerManaged.isQuitting || GameResetter.isReloading) return;
        _ = GameSave.Instance!.StageAndSaveAllLoadedInstances();
    }
}
