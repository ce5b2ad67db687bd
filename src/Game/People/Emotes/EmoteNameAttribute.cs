using Engine;

namespace Game;

/// <summary>
/// Says that a parameter of a dialogue command takes the name of a scripted sequence, with its prefix: "Pim_Wave".
/// </summary>
public sealed class EmoteNameAttribute : NameAttribute
{
    public override string Subject => "emote";

    // Only the objects of a scene know which sequences they offer, so the names are checked when a script plays.
    public override IEnumerable<string>? Defined => null;

    public override IEnumerable<string> Present => EmoteManager.Instance?.SubscribedEmotes ?? [];
}
