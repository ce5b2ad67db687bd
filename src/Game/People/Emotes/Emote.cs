using Engine;

namespace Game;

/// <summary>A named scripted sequence that a scene object offers through its <see cref="EmoteActor"/>.</summary>
public sealed class Emote
{
    /// <summary>The sequence's name, without the prefix that its actor puts before it.</summary>
    [RequiredInContent] public string name = "";

    [RequiredInContent] public IEmoteMember emoteMember = new EmoteMemberCollection();

    EmoteActor? actor;
    EmoteContext context;

    /// <summary>The name by which the sequence is triggered: its actor's prefix and its own name.</summary>
    public string FullName => GetPrefix() + name;

    public string GetPrefix() => actor?.GetPrefix() ?? "";

    /// <summary>Binds the sequence to its actor, from whose object its pieces fill their missing references.</summary>
    public void Setup(EmoteActor owner)
    {
        actor = owner;
        context = new(owner.Object, this);
        (emoteMember as IValidatableEmote)?.Validate(context);
    }

    public IWait? StartEmote() => EmoteMemberPlayer.StartEmote(emoteMember, context);
    public void StopEmote() => EmoteMemberPlayer.StopEmote(emoteMember, context);
}
