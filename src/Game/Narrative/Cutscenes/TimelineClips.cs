using Engine;

namespace Game;

/// <summary>A clip of a cutscene timeline that triggers a named scripted sequence when it begins.</summary>
public sealed class EmotePlayableAsset : TimelineClip
{
    public string emote = "";

    protected override void OnPlay() => EmoteManager.TriggerEmoteInstant(emote);
}

/// <summary>A clip of a cutscene timeline that fires a game event when it begins.</summary>
public sealed class EventPlayableAsset : TimelineClip
{
    public ScriptableEvent? eventToTrigger;

    protected override void OnPlay() => eventToTrigger?.Invoke();
}
