using Engine;

namespace Game;

/// <summary>
/// Base class of the pieces of a scripted sequence that set an animation parameter. They can wait until the animator
/// has entered a state and left it again.
/// </summary>
public abstract class AnimatorEmoteAction : IEmoteAction, ICompletionYielder, IValidatableEmote
{
    /// <summary>The name of the animation parameter.</summary>
    [AnimationParameterName] public string name = "";

    public bool wantsToYield = true;

    /// <summary>The clip to wait for. By default, the one that has the parameter's name.</summary>
    public ClipName? stateName;

    /// <summary>The animation layer on which the awaited state plays.</summary>
    [AnimationLayerName] public string layerName = "Standing";

    AnimationLayer? layer;
    bool isStopped, hasSeenState;

    /// <summary>The animator to drive. By default, the first at or below the object that plays the sequence.</summary>
    public Animator? animator { get => field.Alive; set; }

    bool ICompletionYielder.WantsToYield => wantsToYield && animator?.HasState(layerName, State) == true;

    string State => stateName?.Clip.Name ?? name;

    public bool IsComplete
    {
        get
        {
            if (isStopped) return true;
            if (animator is null)
            {
                Log.Warning("Animator not referenced in Emote.");
                return true;
            }

            // A state that does not exist would be waited for forever.
            if (layer is null) return true;

            bool isInState = layer.State == State;
            if (hasSeenState) return !isInState;

            hasSeenState = isInState;
            return false;
        }
    }

    public void Validate(EmoteContext context) => animator ??= context.EmoteActor?.GetInChildren<Animator>();

    public void Setup(EmoteContext context)
    {
        Validate(context);
        layer = animator?.HasState(layerName, State) == true ? animator.FindLayer(layerName) : null;
        isStopped = false;
        hasSeenState = false;
    }

    public void Emote(EmoteContext context)
    {
        Validate(context);
        if (animator is { } target) SetParameter(target);
    }

    public void StopEmote(EmoteContext context) => isStopped = true;
    public void Dispose() => hasSeenState = false;

    protected abstract void SetParameter(Animator target);
}

/// <summary>A piece of a scripted sequence that sets a true/false animation parameter.</summary>
public sealed class AnimatorEmoteActionBool : AnimatorEmoteAction
{
    public bool value;

    protected override void SetParameter(Animator target) => target.Set(name, value);
}

/// <summary>A piece of a scripted sequence that sets an animation trigger.</summary>
public sealed class AnimatorEmoteActionTrigger : AnimatorEmoteAction
{
    protected override void SetParameter(Animator target) => target.SetTrigger(name);
}

/// <summary>A piece of a scripted sequence that sets a whole-number animation parameter.</summary>
public sealed class AnimatorEmoteActionInt : AnimatorEmoteAction
{
    public int value;

    protected override void SetParameter(Animator target) => target.Set(name, value);
}
