using Framework;

namespace Game;

/// <summary>An effect that triggers a named scripted sequence, without waiting for it.</summary>
public sealed class EmoteEffect : Effect, IStoppableEffect
{
    [EmoteName] public string emoteActionName = "";

    /// <summary>Whether the sequence is stopped when the effect is undone.</summary>
    public bool stopOnEndOfEffect;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        EmoteManager.TriggerEmoteInstant(emoteActionName);

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (stopOnEndOfEffect) EmoteManager.StopEmote(emoteActionName);
    }
}

/// <summary>An effect that does nothing until it is undone, and then triggers a named scripted sequence.</summary>
public sealed class EmoteEffectOnStop : Effect, IStoppableEffect
{
    [EmoteName] public string emoteActionName = "";

    protected override void ApplyEffect(GameplayEffect gameplayEffect) { }

    public void RemoveEffect(GameplayEffect gameplayEffect) => EmoteManager.TriggerEmoteInstant(emoteActionName);
}
