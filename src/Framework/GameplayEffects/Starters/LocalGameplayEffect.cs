using Engine;

namespace Framework;

/// <summary>A component that runs a gameplay effect from its first frame until it is destroyed.</summary>
public sealed class LocalGameplayEffect : Component, IContentComponent
{
    public required IGameplayEffect _gameplayEffect;

    protected override void OnStarted() => _gameplayEffect.Get()?.Start(this);
    protected override void OnDestroyed() => _gameplayEffect.Get()?.Dispose();
}

/// <summary>A component that runs a gameplay effect while it is enabled, for trying the effect out.</summary>
public sealed class GameplayEffectTester : Component, IContentComponent
{
    public required IGameplayEffect _item;

    /// <summary>Raised when a control for starting or stopping is used.</summary>
    public event Action? start, stop;

    public void InvokeStart() => start.InvokeSafely(this);
    public void InvokeStop() => stop.InvokeSafely(this);

    protected override void OnEnabled() => _item.Get()?.Start(this);
    protected override void OnDisabled() => _item.Get()?.Dispose();
}
