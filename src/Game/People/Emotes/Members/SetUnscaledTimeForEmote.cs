using Engine;

namespace Game;

/// <summary>
/// A piece of a scripted sequence that keeps an animator and a cutscene timeline running while the game is paused,
/// until the sequence ends. By default they are the first at or below the object that plays the sequence, or else the
/// timeline is that of the scene's first layer.
/// </summary>
public sealed class SetUnscaledTimeForEmote : IEmoteAction, IEmoteCompleted, IValidatableEmote
{
    bool? animatorUsedScaledTime, directorUsedScaledTime;       // null unless the sequence is playing

    public Animator? animator { get => field.Alive; set; }
    public TimelineDirector? director { get => field.Alive; set; }

    public void Validate(EmoteContext context)
    {
        animator ??= context.EmoteActor?.GetInChildren<Animator>();
        director ??= context.EmoteActor?.GetInChildren<TimelineDirector>();
    }

    public void Emote(EmoteContext context)
    {
        director ??= TimeLineManager.GetTrackDirector(0);
        animatorUsedScaledTime ??= animator?.UsesScaledTime;
        directorUsedScaledTime ??= director?.UsesScaledTime;
        animator?.UsesScaledTime = false;
        director?.UsesScaledTime = false;
    }

    public void OnCompleted()
    {
        animator?.UsesScaledTime = animatorUsedScaledTime ?? animator.UsesScaledTime;
        director?.UsesScaledTime = directorUsedScaledTime ?? director.UsesScaledTime;
        animatorUsedScaledTime = null;
        directorUsedScaledTime = null;
    }
}
