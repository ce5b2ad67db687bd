using Framework;

namespace Game;

/// <summary>A wait in a scripted sequence that is over at once.</summary>
public sealed class InstantCompletionYielder : ICompletionYielder
{
    public bool IsComplete => true;
}

/// <summary>A wait in a scripted sequence that lasts a fixed time.</summary>
public sealed class TimedCompletionYielder : ICompletionYielder
{
    /// <summary>The duration of the wait, in seconds.</summary>
    public float waitTime = 1;

    /// <summary>Whether the wait goes on while the game is paused.</summary>
    public bool unscaledTime;

    EmoteTimer? timer;

    public bool IsComplete => timer is { HasPassed: true };

    public void Setup(EmoteContext context) => timer = EmoteTimer.Start(waitTime, unscaledTime);
    public void Dispose() => timer = null;
}

/// <summary>A wait in a scripted sequence that lasts until a condition has held once.</summary>
public sealed class ConditionCompletionYielder : ICompletionYielder
{
    public Conditional conditional = new();

    public bool IsComplete { get; private set; }

    public void Setup(EmoteContext context)
    {
        IsComplete = false;
        conditional.Setup(OnConditionChanged);
    }

    public void Dispose() => conditional.Dispose();

    void OnConditionChanged(bool holds)
    {
        if (!holds) return;

        IsComplete = true;
        conditional.Dispose();
    }
}
