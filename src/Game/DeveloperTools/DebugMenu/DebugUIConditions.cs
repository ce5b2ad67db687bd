using Framework;

namespace Game;

/// <summary>A condition that holds while the debug menu is unlocked.</summary>
public sealed class DebugUIUnlocked : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => DebugUIInitializer.OnDebugUIUnlocked += changed,
            static changed => DebugUIInitializer.OnDebugUIUnlocked -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => DebugUIInitializer.DebugUIUnlocked;
}
