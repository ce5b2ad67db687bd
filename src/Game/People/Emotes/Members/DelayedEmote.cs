using Engine;
using Framework;

namespace Game;

/// <summary>A piece of a scripted sequence that starts another piece after a random delay.</summary>
public sealed class DelayedEmote : IEmoteAction, ICompletionYielder, IEmoteCompleted, IValidatableEmote
{
    /// <summary>A limit of the delay, in seconds.</summary>
    public float minDelay, maxDelay;

    /// <summary>Whether the delay goes on while the game is paused.</summary>
    public bool unscaledTime;

    public IEmoteMember? emoteMember;

    EmoteTimer delay;
    EmoteContext context;
    IWait? memberWait;
    bool isStarted, isStopped;

    public bool IsComplete
    {
        get
        {
            if (isStopped) return true;

            bool waitsForMember = emoteMember is ICompletionYielder { WantsToYield: true };
            return isStarted && (!waitsForMember || memberWait is { IsDone: true });
        }
    }

    public void Setup(EmoteContext context) => Reset();

    public void Emote(EmoteContext context)
    {
        this.context = context;
        delay = EmoteTimer.Start(Rng.Float(minDelay, maxDelay), unscaledTime);
        if (!isStarted) GameInitializerManaged.OnUpdate += StartIfDue;
    }

    public void StopEmote(EmoteContext context)
    {
        if (isStarted)
        {
            (emoteMember as IEmoteAction)?.StopEmote(context);
            (emoteMember as ICompletionYielder)?.Dispose();     // Dispose below no longer knows that it had started
        }

        Reset();
        isStopped = true;
    }

    public void OnCompleted() => (emoteMember as IEmoteCompleted)?.OnCompleted();
    public void Validate(EmoteContext context) => (emoteMember as IValidatableEmote)?.Validate(context);

    public void Dispose()
    {
        if (isStarted) (emoteMember as ICompletionYielder)?.Dispose();
        Reset();
    }

    void StartIfDue()
    {
        if (isStarted || isStopped || !delay.HasPassed) return;

        GameInitializerManaged.OnUpdate -= StartIfDue;
        isStarted = true;
        memberWait = EmoteMemberPlayer.StartEmote(emoteMember, context);
    }

    void Reset()
    {
        GameInitializerManaged.OnUpdate -= StartIfDue;
        memberWait = null;
        isStarted = false;
        isStopped = false;
    }
}
