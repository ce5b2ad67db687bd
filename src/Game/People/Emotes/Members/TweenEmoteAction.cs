using Engine;

namespace Game;

/// <summary>A piece of a scripted sequence that plays one of an object's named tweens, and waits for it.</summary>
public sealed class TweenEmoteAction : IEmoteAction, ICompletionYielder
{
    /// <summary>The name of the tween.</summary>
    [TweenName] public string id = "";

    public bool playBackwards;

    /// <summary>Whether the tween is replayed as it is, instead of being built anew from the object's state.</summary>
    public bool Restart;

    Tween? tween;

    /// <summary>A component of the object that has the tween. By default, the object that plays the sequence.</summary>
    public TweenAnimation? tweenAnimation { get => field.Alive; set; }

    public bool IsComplete => tween is not { IsDone: false };

    public void Emote(EmoteContext context)
    {
        tween = null;
        if (id == "") Log.Message($"Please Provide a tween id for emote {context.Emote?.FullName}");
        if (Find(context) is not { IsRunning: true } tweens) return;

        Log.Message($"{context.Emote?.FullName} playing Tween on {tweens.Object.Name}");
        if (playBackwards) tween = tweens.Get(id)?.PlayBackwards();
        else if (Restart) tween = tweens.Get(id)?.Restart();
        else tween = tweens.Rebuild(id)?.Play();
    }

    public void StopEmote(EmoteContext context) => tween?.Stop();

    /// <summary>Finds the component that has the tween. Content may have given the object others as well.</summary>
    TweenAnimation? Find(EmoteContext context) => (tweenAnimation?.Object ?? context.EmoteActor)?.Components
        .OfType<TweenAnimation>().OrderByDescending(tweens => tweens == tweenAnimation)
        .FirstOrDefault(tweens => tweens.Factories.ContainsKey(id));
}
