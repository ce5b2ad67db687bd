using Engine;

namespace Framework;

/// <summary>
/// A component that saves the run when it is disabled, which happens when its scene is left. While saves are held
/// back, it does not.
/// </summary>
public sealed class SaveCaller : Component
{
    protected override void OnDisabled()
    {
        if (GameInitializerManaged.isQuitting || GameResetter.isReloading || GameSave.IsHeldBack) return;

        _ = GameSave.Instance!.StageAndSaveAllLoadedInstances();
    }
}
