using System.Diagnostics;
using Engine;

namespace Game.Tests;

/// <summary>Records the cost of every frame that a host steps, without what the test does between the frames.</summary>
public sealed class FrameRecorder : IDisposable
{
    // Something that begins or ends allocates in a frame or two. What allocates in this many in a row always does.
    const int SteadyFrames = 6;

    readonly GameHost game;
    readonly List<Sample> samples = [];
    long startTime, startBytes;

    public FrameRecorder(GameHost game)
    {
        this.game = game;
        game.OnFrameStarting += Begin;
        game.OnFrame += End;
    }

    public IReadOnlyList<Sample> Samples => samples;

    /// <summary>Returns the most bytes that each of several frames in a row has allocated.</summary>
    public static long GetSteadyAllocation(IReadOnlyList<Sample> frames) => Enumerable
        .Range(0, frames.Count - SteadyFrames + 1)
        .Max(first => Enumerable.Range(first, SteadyFrames).Min(i => frames[i].Bytes));

    /// <summary>Runs an action and returns the frames that it has stepped.</summary>
    public List<Sample> Record(Action play)
    {
        int first = samples.Count;
        play();
        return samples[first..];
    }

    public void Dispose()
    {
        game.OnFrameStarting -= Begin;
        game.OnFrame -= End;
    }

    void Begin()
    {
        startBytes = GC.GetAllocatedBytesForCurrentThread();
        startTime = Stopwatch.GetTimestamp();
    }

    void End()
    {
        double milliseconds = Stopwatch.GetElapsedTime(startTime).TotalMilliseconds;
        long bytes = GC.GetAllocatedBytesForCurrentThread() - startBytes;
        samples.Add(new(milliseconds, bytes, Gpu.DrawCalls, TestCrowd.CountInView()));
    }

    /// <summary>What one frame has cost on the main thread, and how many visitors it has shown.</summary>
    public readonly record struct Sample(double Milliseconds, long Bytes, int DrawCalls, int Visitors);
}
