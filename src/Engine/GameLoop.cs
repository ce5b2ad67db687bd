using System.Diagnostics;
using static SDL.SDL3;

namespace Engine;

/// <summary>Keeps frames coming, as long as they really take, until someone ends it.</summary>
public static class GameLoop
{
    const float FirstFrame = 1 / 60f;           // nobody can know, but it is never 0, by which some would divide
    const float LongestFrame = 0.1f;            // after a stall the game goes on where it was, not half a second later

    [field: OutlivesRestart("a restart does not end the program")] public static bool IsQuitting { get; private set; }

    /// <summary>Since the program was called.</summary>
    public static TimeSpan TimeSinceProcessStart => DateTime.Now - Process.GetCurrentProcess().StartTime;

    public static void Run()
    {
        var watch = Stopwatch.StartNew();
        Frame.Step(FirstFrame);
        Log.Message($"[GameLoop] The first frame came after {TimeSinceProcessStart.TotalMilliseconds:0} ms.");
        while (!IsQuitting)
        {
            if (Window.IsSuspended) Doze(watch);
            double spare = Display.MinFrameSeconds - watch.Elapsed.TotalSeconds;
            if (spare > 0) SDL_DelayPrecise((ulong)(spare * 1e9));
            float seconds = (float)watch.Elapsed.TotalSeconds;
            watch.Restart();
            Frame.Step(MathF.Min(seconds, LongestFrame));
        }
    }

    /// <summary>The current frame is the last one.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>No frames while the player is away, but what was begun, such as saving, is finished.</summary>
    static void Doze(Stopwatch watch)
    {
        while (Window.IsSuspended && !IsQuitting)
        {
            SystemEvents.WaitAndPoll();
            MainThread.RunQueued();
        }
        watch.Restart();
    }
}
