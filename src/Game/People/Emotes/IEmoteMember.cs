using Engine;

namespace Game;

/// <summary>
/// One piece of a scripted sequence, such as a sound, a wait or a group of other pieces. What it does depends on which
/// of the derived interfaces it implements. <see cref="EmoteMemberPlayer"/> calls them in a fixed order.
/// </summary>
public interface IEmoteMember;

/// <summary>A piece of a scripted sequence that starts something, and may stop it again.</summary>
public interface IEmoteAction : IEmoteMember
{
    void Emote(EmoteContext context);
    void StopEmote(EmoteContext context) { }
}

/// <summary>A piece of a scripted sequence that makes the sequence wait until the piece is complete.</summary>
public interface ICompletionYielder : IEmoteMember
{
    /// <summary>Whether the wait is over. It is polled once a frame, and polling may advance the wait.</summary>
    bool IsComplete { get; }

    /// <summary>Whether a group of pieces waits for this one. A piece that plays alone is always waited for.</summary>
    bool WantsToYield => true;

    /// <summary>Begins the wait.</summary>
    void Setup(EmoteContext context) { }

    /// <summary>Ends the wait, complete or not.</summary>
    void Dispose() { }

    IWait GetYieldInstruction() => new EmoteYieldInstruction(this);
}

/// <summary>A piece of a scripted sequence that acts when the sequence ends or is stopped.</summary>
public interface IEmoteCompleted : IEmoteMember
{
    void OnCompleted();
}

/// <summary>A piece of a scripted sequence that fills its missing references from the object that plays it.</summary>
public interface IValidatableEmote : IEmoteMember
{
    void Validate(EmoteContext context);
}

/// <summary>The scene object that plays a scripted sequence, and the sequence's record. Either may be null.</summary>
public readonly record struct EmoteContext(SceneObject? EmoteActor, Emote? Emote)
{
    public static EmoteContext Default => default;
}

/// <summary>Suspends a coroutine until a piece of a scripted sequence is complete.</summary>
public sealed class EmoteYieldInstruction(ICompletionYielder member) : IWait
{
    public bool IsDone => member.IsComplete;
}
