using Engine;

namespace Framework;

/// <summary>An effect that runs a whole gameplay effect, such as that of an item which stands nowhere.</summary>
public sealed class AddGameplayEffect : Effect, IStoppableEffect, IDescribable
{
    /// <summary>The nested gameplay effect: an item's, or one that is written out here.</summary>
    [NoCycles] public required IGameplayEffect _gameplayEffect;

    /// <summary>Whether a further start ends the nested gameplay effect and starts it anew.</summary>
    public bool disposeAndRestartWhenReInvoked;

    bool isRunning;

    public string GetDescription(GameplayEffect gameplayEffect) => _gameplayEffect.Get()?.GetNestedEffects() ?? "";

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        isRunning = false;
        _gameplayEffect.Get()?.Dispose();
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (isRunning && !disposeAndRestartWhenReInvoked) return;

        if (isRunning) RemoveEffect(gameplayEffect);
        isRunning = true;
        _gameplayEffect.Get()?.Start(gameplayEffect.source);
    }
}

/// <summary>A reference to a gameplay effect that is written out in its place.</summary>
public sealed class InLineGameplayEffect : IGameplayEffect
{
    public required GameplayEffect _gameplayEffect;

    public GameplayEffect Get() => _gameplayEffect;
}

/// <summary>A reference to no gameplay effect.</summary>
public sealed class Empty : IGameplayEffect
{
    public GameplayEffect? Get() => null;
}
