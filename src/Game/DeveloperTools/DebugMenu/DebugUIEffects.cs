using Engine;
using Framework;

namespace Game;

/// <summary>An effect that unlocks the debug menu until the game is quit.</summary>
public sealed class UnlockDebugUIEffect : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) => DebugUIInitializer.DebugUIUnlocked = true;
}

/// <summary>An effect that creates the debug menu and shows it. Does nothing if there is one already.</summary>
public sealed class SpawnDebugUIEffect : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (DebugUIManager.Instance is not null) return;

        if (UIManager.UIIsReady) new DebugUIManager().Open();
        else Log.Warning("[SpawnDebugUIEffect] UICamera not available – spawn skipped.");
    }
}
