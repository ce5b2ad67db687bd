using Engine;

#pragma warning disable CA1822      // an event is bound to the asset, not to the class

namespace Game;

/// <summary>An asset that starts and stops scripted sequences by name, for events that are bound to an asset.</summary>
public sealed class ScriptableEmoter : Asset
{
    public void Emote([EmoteName] string emoteName) => EmoteManager.TriggerEmoteInstant(emoteName);
    public void StopEmote([EmoteName] string emoteName) => EmoteManager.StopEmote(emoteName);
}
