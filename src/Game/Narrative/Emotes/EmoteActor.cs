using Engine;

namespace Game;

/// <summary>
/// A component that offers named scripted sequences while it is enabled. Anyone can then trigger them through
/// <see cref="EmoteManager"/> without knowing the object.
/// </summary>
public sealed class EmoteActor : Component
{
    public Emote[] emotes = [];

    /// <summary>Returns what is put before the names of the actor's sequences: its object's name and "_".</summary>
    public string GetPrefix() => this.Alive?.Object.Name is { Length: > 0 } name ? $"{name}_" : "";

    /// <summary>Triggers one of the actor's sequences by its name without prefix, and does not wait for it.</summary>
    public void PlayEmote(string emoteName) => EmoteManager.TriggerEmoteInstant(GetPrefix() + emoteName);

    public void StopEmote(string emoteName) => EmoteManager.StopEmote(GetPrefix() + emoteName);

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
