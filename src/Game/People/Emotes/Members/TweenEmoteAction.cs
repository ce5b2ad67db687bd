using Engine;

namespace Game;

/// <summary>A piece of a scripted sequence that plays one of an object's named tweens, and waits for it.</summary>
public sealed class TweenEmoteAction : IEmoteAction, ICompletionYielder, IValidatableEmote
{
    /// <summary>The name of the tween.</summary>
    [TweenName] public string id = "";

    public bool playBackwards;

    /// <summary>Whether the tween is replayed as it is, instead of being built anew from the object's state.</summary>
    public bool Restart;

    /// <summary>The component that has the tween. By default, that of the object which plays the sequence.</summary>
    public TweenAnimation? tweenAnimation { get => field.Alive; set; }

    public bool IsComplete => tweenAnimation is not { IsRunning: true, IsPlaying: true };

    public void Validate(EmoteContext context) => tweenAnimation ??= context.EmoteActor?.Get<TweenAnimation>();

    public void Emote(EmoteContext context)
    {
        if (tweenAnimation is not { IsRunning: true } tweens) return;

        if (id == "") Log.Message($"Please Provide a tween id for emote {context.Emote?.FullName}");
        Log.Message($"{context.Emote?.FullName} playing Tween on {tweens.Object.Name}");

        if (playBackwards) tweens.Get(id)?.PlayBackwards();
        else if (Restart) tweens.Get(id)?.Restart();
        else tweens.Rebuild(id)?.Play();
    }

    public void StopEmote(EmoteContext context) => tweenAnimation?.Pause();
}
