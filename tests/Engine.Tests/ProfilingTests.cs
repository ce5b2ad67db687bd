using System.Diagnostics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests the samples that profilers record.</summary>
public class ProfilingTests
{
    [Fact]
    public async Task A_profiler_sees_each_sample_with_its_name_until_its_work_has_ended()
    {
        var ended = new List<string>();
        using var profiler = new ActivityListener
        {
            ShouldListenTo = static source => source.Name == Profiling.SourceName,
            Sample = static (ref ActivityCreationOptions<ActivityContext> _) => ActivitySamplingResult.AllData,
            ActivityStopped = sample => ended.Add(sample.OperationName),
        };
        ActivitySource.AddActivityListener(profiler);

        var gate = new TaskCompletionSource<int>();
        var waiting = Profiling.DoAsync(() => gate.Task, "loading");
        Assert.Equal(5, Profiling.Do(static () => 5, "counting"));
        Assert.Equal(["counting"], ended);
        gate.SetResult(7);
        Assert.Equal(7, await waiting);

        await Assert.ThrowsAsync<IOException>(
            () => Profiling.DoAsync(static () => Task.FromException(new IOException("on purpose")), "saving"));
        Assert.Equal(["counting", "loading", "saving"], ended);
    }
}
