using Engine;
using Framework;

namespace Game;

/// <summary>
/// Starts every passive gameplay effect that has an icon, so that the bar of running effects shows the texts of all.
/// Left Ctrl+left Shift+U switches them on during a shop day, and off again.
/// </summary>
public static class LocaDebugShowAllGameplayEffects
{
    /// <summary>The passive effects that ran before the others were started, or null while those are off.</summary>
    static GameplayEffect[]? originallyActiveEffects;

    static IEnumerable<GameplayEffect> RunningPassiveEffects =>
        GameplayEffect.activeEffects.Where(static effect => IsPassive(effect));

    public static void Setup() => LocalizationManager.OnDebugModeEnabled += Subscribe;

    /// <summary>Starts all passive gameplay effects, or stops those that <see cref="Toggle"/> has started.</summary>
    public static void Toggle()
    {
        if (originallyActiveEffects is not null) StopAdded(originallyActiveEffects);
        else if (Location.IsOnLocation) StartAll();
    }

    static void Subscribe()
    {
        LocalizationManager.OnDebugModeEnabled -= Subscribe;
        GameInitializerManaged.OnUpdate += OnUpdate;
    }

    static void OnUpdate()
    {
        bool areModifiersHeld = Keyboard.IsHeld(Key.LeftShift) && Keyboard.IsHeld(Key.LeftControl);
        if (areModifiersHeld && Keyboard.WentDown(Key.U)) Toggle();
    }

    static void StartAll()
    {
        originallyActiveEffects = [.. RunningPassiveEffects];
        IGameplayEffect[] carriers =
        [
            .. CMSManager.GetAtomsOfType<ContentGameplayEffect>(),
            .. CMSManager.GetAtomsOfType<CharacterGameplayEffectAtom>(),
        ];
        foreach (var carrier in carriers)
        {
            var effect = carrier.Get();
            if (effect?.spriteData.spriteOverride is not null && IsPassive(effect)) effect.Start(carrier);
        }
    }

    static void StopAdded(GameplayEffect[] original)
    {
        foreach (var effect in RunningPassiveEffects.Except(original).ToArray()) effect.Dispose();
        originallyActiveEffects = null;
    }

    static bool IsPassive(GameplayEffect effect) => effect.spriteData.displayType is GameplayEffect.DisplayType.Passive;
}
