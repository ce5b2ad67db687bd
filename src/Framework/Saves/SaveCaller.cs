using Engine;

namespace Framework;

/// <summary>
/// A component that saves the run when it is disabled, which happens when its scene is left. While a step of the
/// tutorial shows, it does not.
/// </summary>
public sealed class SaveCaller : Component
{
    protected override void OnDisabled()
    {
        if (GameInitializerManaged.isQuitting || GameResetter.isReloading || GameState.IsTutorialShowing) return;

        _ = GameSave.Instance!.StageAndSaveAllLoadedInstances();
    }
}
