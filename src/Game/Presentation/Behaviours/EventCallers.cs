using Engine;

namespace Game;

/// <summary>Raises one of two events with each call, as a condition decides at that moment.</summary>
public sealed class ConditionalEventCaller(Conditional conditional) : Component
{
    public event Action? ifTrue, ifFalse;

    public void Call() => (conditional.Evaluate() ? ifTrue : ifFalse).InvokeSafely(this);
}

/// <summary>Raises an event some seconds of game time after it was enabled.</summary>
public sealed class DoAfter(float delay) : Component
{
    public event Action? onElapsed;

    /// <summary>Starts to count anew, with a delay of its own.</summary>
    public void Restart(float seconds)
    {
        StopCounter();
        this.DoAfter(seconds, () => onElapsed.InvokeSafely(this));
    }

    /// <summary>Stops counting, so that the event is not raised.</summary>
    public void StopCounter() => StopCoroutines();

    protected override void OnEnabled() => Restart(delay);
}
