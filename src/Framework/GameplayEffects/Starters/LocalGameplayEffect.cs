using Engine;

namespace Framework;

/// <summary>A component that runs a gameplay effect from its first frame until it is destroyed.</summary>
public sealed class LocalGameplayEffect(IGameplayEffect gameplayEffect) : Component
{
    protected override void OnStarted() => gameplayEffect.Get()?.Start(this);
    protected override void OnDestroyed() => gameplayEffect.Get()?.Dispose();
}

/// <summary>A component that runs a gameplay effect while it is enabled, for trying the effect out.</summary>
public sealed class GameplayEffectTester(IGameplayEffect gameplayEffect) : Component
{
    /// <summary>Raised when a tester's start or stop control is used.</summary>
    public static event Action? start, stop;

    public static void InvokeStart() => start.InvokeSafely(nameof(GameplayEffectTester));
    public static void InvokeStop() => stop.InvokeSafely(nameof(GameplayEffectTester));

    protected override void OnEnabled() => gameplayEffect.Get()?.Start(this);
    protected override void OnDisabled() => gameplayEffect.Get()?.Dispose();
}
