using Engine;

namespace Game;

/// <summary>A clip of a cutscene timeline that triggers a named scripted sequence when it begins.</summary>
public sealed class EmotePlayableAsset : TimelineClip
{
    [EmoteName] public string emote = "";

    protected override void OnPlay() => EmoteManager.TriggerEmoteInstant(emote);
}
