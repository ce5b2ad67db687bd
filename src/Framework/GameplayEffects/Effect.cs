namespace Framework;

/// <summary>
/// Base class of the single things that a gameplay effect does when its mechanism fires, such as adding money. A kind
/// declares public fields for content to fill, and implements the interfaces beside this class for what else it can do.
/// </summary>
public abstract class Effect
{
    /// <summary>Whether the effect has been started and not been stopped since.</summary>
    public bool isActive { get; internal set; }

    /// <summary>Applies the effect, also if it is active already.</summary>
    public void Start(GameplayEffect gameplayEffect)
    {
        isActive = true;
        ApplyEffect(gameplayEffect);
    }

    /// <summary>Goes on with the effect in a run that was saved while it was active and has now been loaded.</summary>
    public void Resume(GameplayEffect gameplayEffect)
    {
        isActive = true;
        ResumeEffect(gameplayEffect);
    }

    /// <summary>Undoes the effect if it is active and of a kind that can be undone.</summary>
    public void Stop(GameplayEffect gameplayEffect)
    {
        if (!isActive || this is not IStoppableEffect stoppable) return;

        isActive = false;
        stoppable.RemoveEffect(gameplayEffect);
    }

    /// <summary>Resets the effect if it is active and of a kind that can be reset. It stays active.</summary>
    public void Reset(GameplayEffect gameplayEffect)
    {
        if (isActive && this is IResetableEffect resetable) resetable.ResetEffect(gameplayEffect);
    }

    /// <summary>Does what the kind is for. Called at every start, also twice without a stop between.</summary>
    /// <param name="gameplayEffect">The gameplay effect that this effect is part of.</param>
    protected abstract void ApplyEffect(GameplayEffect gameplayEffect);

    /// <summary>Brings back what the effect does that is not saved. By default, that is everything.</summary>
    protected virtual void ResumeEffect(GameplayEffect gameplayEffect) => ApplyEffect(gameplayEffect);
}

/// <summary>
/// Base class of the effects whose result is saved with the run, such as money. Loading the run does not apply them
/// again.
/// </summary>
public abstract class LastingEffect : Effect
{
    protected sealed override void ResumeEffect(GameplayEffect gameplayEffect) { }
}

/// <summary>An <see cref="Effect"/> that can be undone.</summary>
public interface IStoppableEffect
{
    /// <summary>Undoes the effect. Called by <see cref="Effect.Stop"/>, and only while the effect is active.</summary>
    void RemoveEffect(GameplayEffect gameplayEffect);
}

/// <summary>An <see cref="Effect"/> that builds up over repeated starts and can be set back.</summary>
public interface IResetableEffect
{
    /// <summary>Sets the effect back. Called by <see cref="Effect.Reset"/>, and only while it is active.</summary>
    void ResetEffect(GameplayEffect gameplayEffect);
}

/// <summary>An <see cref="Effect"/> whose strength a <see cref="BoostPropertyFor"/> can scale by a count.</summary>
public interface IMultipliableEffect
{
    void SetMultiplier(float multiplier);
}

/// <summary>An <see cref="Effect"/> that adds a line to the description of its gameplay effect.</summary>
public interface IDescribable
{
    /// <summary>Returns what the effect does in the current language, or an empty text for no line.</summary>
    string GetDescription(GameplayEffect gameplayEffect);
}

/// <summary>Something that carries a gameplay effect, such as an item.</summary>
public interface IGameplayEffect
{
    /// <summary>Returns the carried gameplay effect, or null if there is none.</summary>
    GameplayEffect? Get();
}
