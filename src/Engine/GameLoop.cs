using System.Diagnostics;
using static SDL.SDL3;

namespace Engine;

/// <summary>The main loop: runs frames in real time, within the frame rate limit, until the game quits.</summary>
public static class GameLoop
{
    const float FirstFrameSeconds = 1 / 60f;    // cannot be measured, and must not be 0 because code divides by it
    const float MaxFrameSeconds = 0.1f;         // keeps the game from jumping ahead after a stall

    /// <summary>
    /// Whether frames follow real time. False for hosts that step the frames themselves, as tests do.
    /// </summary>
    [field: OutlivesRestart("a restart happens inside the loop")]
    public static bool IsRunning { get; private set; }

    /// <summary>Whether the main loop will stop after the current frame.</summary>
    [field: OutlivesRestart("a restart does not end the process")]
    public static bool IsQuitting { get; private set; }

    public static TimeSpan TimeSinceProcessStart => DateTime.Now - Process.GetCurrentProcess().StartTime;

    /// <summary>Runs frames on the calling thread until <see cref="Quit"/> is called.</summary>
    public static void Run()
    {
        IsRunning = true;
        var frameTimer = Stopwatch.StartNew();
        Frame.Step(FirstFrameSeconds);
        Log.Message($"[GameLoop] The first frame came after {TimeSinceProcessStart.TotalMilliseconds:0} ms.");

        while (!IsQuitting)
        {
            if (Window.IsSuspended) WaitWhileSuspended(frameTimer);

            double secondsToWait = Display.MinFrameSeconds - frameTimer.Elapsed.TotalSeconds;
            if (secondsToWait > 0) SDL_DelayPrecise((ulong)(secondsToWait * 1e9));

            float seconds = (float)frameTimer.Elapsed.TotalSeconds;
            frameTimer.Restart();
            Frame.Step(MathF.Min(seconds, MaxFrameSeconds));
        }
    }

    /// <summary>Ends the main loop after the current frame.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>Blocks while the window is suspended. No frames run, but tasks such as saving continue.</summary>
    static void WaitWhileSuspended(Stopwatch frameTimer)
    {
        while (Window.IsSuspended && !IsQuitting)
        {
            SystemEvents.WaitAndPoll();
            MainThread.RunQueued();
        }
        frameTimer.Restart();
    }
}
