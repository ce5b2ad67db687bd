using Engine;

namespace Game;

// Scripted sequences of the scene's objects.
public static partial class DialogueCommands
{
    /// <summary>Plays the sequences of a name without waiting for them.</summary>
    [DialogueCommand]
    public static void Emote(string name) => EmoteManager.TriggerEmoteInstant(name);

    /// <summary>Stops all sequences of a name.</summary>
    [DialogueCommand]
    public static void StopEmote(string name) => EmoteManager.StopEmote(name);
}
