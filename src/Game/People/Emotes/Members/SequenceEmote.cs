using Engine;
using Framework;

namespace Game;

/// <summary>A piece of a scripted sequence that plays several other pieces one after another.</summary>
public sealed class SequenceEmote : IEmoteAction, ICompletionYielder, IValidatableEmote
{
    public IEmoteMember[] _emoteMembersInOrder = [];

    int index;
    EmoteContext context;
    IWait? currentWait;
    bool isPlaying;

    public bool IsComplete => index >= _emoteMembersInOrder.Length;

    public void Setup(EmoteContext context) => Dispose();

    public void Emote(EmoteContext context)
    {
        if (IsComplete) return;

        this.context = context;
        isPlaying = true;
        GameInitializerManaged.OnUpdate += Continue;
        StartCurrent();
    }

    public void StopEmote(EmoteContext context)
    {
        bool isMemberPlaying = isPlaying && !IsComplete;
        StopContinuing();
        if (isMemberPlaying) EmoteMemberPlayer.StopEmote(_emoteMembersInOrder[index], context);
    }

    public void Validate(EmoteContext context)
    {
        foreach (var member in _emoteMembersInOrder.OfType<IValidatableEmote>()) member.Validate(context);
    }

    public void Dispose()
    {
        StopContinuing();
        index = 0;
        currentWait = null;
    }

    void StartCurrent()
    {
        var member = _emoteMembersInOrder[index];
        Log.Message($"[SequenceEmote] Playing {member.GetType().Name} from {context.Emote?.FullName}");
        currentWait = EmoteMemberPlayer.StartEmote(member, context);
    }

    // Checks isPlaying at every step, because starting or stopping a member may stop this whole sequence.
    void Continue()
    {
        while (isPlaying && !IsComplete && currentWait is null or { IsDone: true })
        {
            EmoteMemberPlayer.StopEmote(_emoteMembersInOrder[index++], context);
            if (isPlaying && !IsComplete) StartCurrent();
        }
    }

    void StopContinuing()
    {
        isPlaying = false;
        GameInitializerManaged.OnUpdate -= Continue;
    }
}
