namespace Framework;

/// <summary>An effect that fires an event asset.</summary>
public sealed class InvokeEvent : Effect
{
    public required ScriptableEvent _eventSender;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => _eventSender.Invoke();
}

/// <summary>An effect that fires some event assets when it starts, and others when it is stopped.</summary>
public sealed class CallbackEffect : Effect, IStoppableEffect
{
    public ScriptableEvent[] onStart = [], onStop = [];

    public void RemoveEffect(GameplayEffect gameplayEffect) => ScriptableEvent.InvokeAll(onStop);

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => ScriptableEvent.InvokeAll(onStart);
}

/// <summary>An effect that switches a toggle. A reset can bring back the state before its last start.</summary>
public sealed class SetToggle : Effect, IResetableEffect
{
    public required ScriptableToggle scriptableToggle;
    public bool targetValue;
    public bool resetToPreviousOnReset;

    bool previousValue;

    public void ResetEffect(GameplayEffect gameplayEffect)
    {
        if (resetToPreviousOnReset) scriptableToggle.SetState(previousValue);
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        previousValue = scriptableToggle.on;
        scriptableToggle.SetState(targetValue);
    }
}
