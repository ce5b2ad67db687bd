using Engine;

namespace Game;

/// <summary>The moment at which a wait in a scripted sequence ends, on the game clock or on the real one.</summary>
readonly record struct EmoteTimer(double EndTime, bool IsUnscaled)
{
    /// <summary>Whether the end of the wait lies in the past.</summary>
    public bool HasPassed => GetNow(IsUnscaled) > EndTime;

    public static EmoteTimer Start(float seconds, bool isUnscaled) => new(GetNow(isUnscaled) + seconds, isUnscaled);

    public static double GetNow(bool isUnscaled) => isUnscaled ? Clock.UnscaledTime : Clock.Time;
}
