using Framework;

namespace Game;

/// <summary>A piece of a scripted sequence that calls code when it starts.</summary>
public sealed class EventEmoteAction : IEmoteAction
{
    public Action? callbacks { get; init; }

    public void Emote(EmoteContext context) => callbacks?.Invoke();
}

/// <summary>A piece of a scripted sequence that calls code when the sequence ends.</summary>
public sealed class EventOnEmoteCompleted : IEmoteCompleted
{
    public Action? callbacks { get; init; }

    public void OnCompleted() => callbacks?.Invoke();
}

/// <summary>A piece of a scripted sequence that applies an effect, and undoes it when the sequence ends.</summary>
public sealed class PlayEffectEmote : IEmoteAction
{
    public Effect? effect;

    public void Emote(EmoteContext context) => effect?.Start(GameplayEffect.None);

    public void StopEmote(EmoteContext context)
    {
        effect?.Stop(GameplayEffect.None);
        effect?.Reset(GameplayEffect.None);
    }
}

/// <summary>A piece of a scripted sequence that applies an effect when the sequence ends.</summary>
public sealed class EffectOnEmoteCompleted : IEmoteCompleted
{
    public Effect? effect;

    public void OnCompleted() => effect?.Start(GameplayEffect.None);
}

/// <summary>A piece of a scripted sequence that keeps a toggle on until the sequence ends.</summary>
public sealed class ToggleTrueWhileEmote : IEmoteAction, IEmoteCompleted
{
    public ScriptableToggle? toggle;

    /// <summary>Whether the toggle is off during the sequence and on afterwards.</summary>
    public bool invert;

    public void Emote(EmoteContext context) => toggle?.SetState(!invert);
    public void OnCompleted() => toggle?.SetState(invert);
}

/// <summary>A piece of a scripted sequence that triggers another sequence by name, and can wait for it.</summary>
public sealed class PlayEmoteEmoteAction : IEmoteAction, ICompletionYielder
{
    [EmoteName] public string emoteName = "";
    public bool wantsToYield = true;

    public bool IsComplete => !EmoteManager.IsEmoteActive(emoteName);
    bool ICompletionYielder.WantsToYield => wantsToYield;

    public void Emote(EmoteContext context) => EmoteManager.TriggerEmoteInstant(emoteName);
}
