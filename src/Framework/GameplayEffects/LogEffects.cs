using Engine;

namespace Framework;

/// <summary>An effect that writes a text to the log.</summary>
public sealed class LogEffect : Effect
{
    public string textToLog = "";

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => Log.Message(textToLog);
}

/// <summary>An effect that logs when it is started, stopped and reset, for trying out a mechanism.</summary>
public sealed class DebugEffect : Effect, IStoppableEffect, IResetableEffect
{
    public string debugMessage = "";

    public void RemoveEffect(GameplayEffect gameplayEffect) => Log.Message($"Stopped {debugMessage}");
    public void ResetEffect(GameplayEffect gameplayEffect) => Log.Message($"Reset {debugMessage}");

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => Log.Message($"Started {debugMessage}");
}
