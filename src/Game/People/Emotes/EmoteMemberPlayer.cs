using Engine;

namespace Game;

/// <summary>Starts and stops the pieces of scripted sequences, whichever interfaces they implement.</summary>
public static class EmoteMemberPlayer
{
    /// <summary>Starts a piece of a sequence. Returns what to wait for, or null if the piece never waits.</summary>
    public static IWait? StartEmote(IEmoteMember? member, EmoteContext context)
    {
        var yielder = member as ICompletionYielder;
        yielder?.Setup(context);
        (member as IEmoteAction)?.Emote(context);
        return yielder?.GetYieldInstruction();
    }

    /// <summary>Stops a piece of a sequence, lets it act on its end, and ends its wait.</summary>
    public static void StopEmote(IEmoteMember? member, EmoteContext context)
    {
        (member as IEmoteAction)?.StopEmote(context);
        (member as IEmoteCompleted)?.OnCompleted();
        (member as ICompletionYielder)?.Dispose();
    }
}
