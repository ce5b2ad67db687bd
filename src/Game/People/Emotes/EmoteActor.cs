using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that offers named scripted sequences while it is enabled. Anyone can then trigger them through
/// <see cref="EmoteManager"/> without knowing the object.
/// </summary>
public sealed class EmoteActor : Component, IContentComponent
{
    /// <summary>A note for authors on what the actor is.</summary>
    public string descriptiveName = "";

    /// <summary>Supplies the text that is put before the names of the actor's sequences.</summary>
    public IEmoteActorPrefixProvider prefixProvider = new ObjectPrefixProvider();

    public Emote[] emotes = [];

    /// <summary>Returns the actor's prefix followed by "_", or an empty string if it has no prefix.</summary>
    public string GetPrefix() => prefixProvider.Get(this) is { Length: > 0 } prefix ? prefix + "_" : "";

    /// <summary>Triggers one of the actor's sequences by its name without prefix, and does not wait for it.</summary>
    public void PlayEmote([NameOf<Emote>(nameof(Game.Emote.name))] string emoteName) =>
        EmoteManager.TriggerEmoteInstant(GetPrefix() + emoteName);

    public void StopEmote([NameOf<Emote>(nameof(Game.Emote.name))] string emoteName) =>
        EmoteManager.StopEmote(GetPrefix() + emoteName);

    protected override void OnEnabled()
    {
        foreach (var emote in emotes)
        {
            emote.Setup(this);
            EmoteManager.AddEmote(emote);
        }
    }

    protected override void OnDisabled()
    {
        foreach (var emote in emotes) EmoteManager.RemoveEmote(emote);
    }
}
