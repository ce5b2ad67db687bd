namespace Engine;

/// <summary>Waits for a number of seconds of game time, which stops while the game is paused.</summary>
public sealed class Seconds(float seconds) : IWait
{
    readonly double endTime = Clock.Time + seconds;

    public bool IsDone => Clock.Time >= endTime;
}

/// <summary>Waits for a number of seconds of unscaled time, which continues while the game is paused.</summary>
public sealed class RealSeconds(float seconds) : IWait
{
    readonly double endTime = Clock.UnscaledTime + seconds;

    public bool IsDone => Clock.UnscaledTime >= endTime;
}

/// <summary>Waits for a number of frames.</summary>
public sealed class Frames(int count) : IWait
{
    readonly long endFrame = Clock.Frame + count;

    public bool IsDone => Clock.Frame >= endFrame;
}

/// <summary>Waits until the current frame has been drawn, and ends before it is presented.</summary>
public sealed class EndOfFrame : IWait
{
    public bool IsDone => Frame.IsEndOfFrame;
}

/// <summary>Waits until a predicate, which is polled every frame, returns true.</summary>
public sealed class Until(Func<bool> condition) : IWait
{
    public bool IsDone => condition();
}
