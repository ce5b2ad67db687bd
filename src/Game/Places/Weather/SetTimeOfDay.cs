using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>
/// Sets the time of day of the world, from 0 in the morning to 1 at night: once when it starts, and whenever it is
/// asked to.
/// </summary>
public sealed class SetTimeOfDay : Component, IContentComponent
{
    [Range(0f, 1)] public required float startTime;

    /// <summary>How long the smooth changes take, in seconds of game time.</summary>
    public float transitionDuration = 1;

    /// <summary>Turns what the remapped changes are given, such as the progress of an animation, into a time.</summary>
    public Curve timeRemap = new([0, 0], [1, 1]);

    public void SetTimeRemapped(float value) => GameWorldTimeManager.SetTime(timeRemap.Evaluate(value));

    /// <summary>Lets the time pass until a later one is reached. An earlier one is set in the next frame.</summary>
    public void SetTimeSmooth(float time)
    {
        float distance = MathF.Abs(time - GameWorldTimeManager.CurrentTimeNormalized);
        GameWorldTimeManager.SetWorldTimeSmoothDurationBased(time, distance > 0 ? transitionDuration / distance : 0);
    }

    public void SetTimeRemappedSmooth(float value) => SetTimeSmooth(timeRemap.Evaluate(value));

    protected override void OnStarted() => GameWorldTimeManager.SetTime(startTime);
}
