using Xunit;

namespace Engine.Tests;

/// <summary>Tests measuring and logging how long work takes.</summary>
public class BenchmarkingTests : EngineTest
{
    [Fact]
    public async Task Work_is_measured_in_seconds_until_it_ends()
    {
        Assert.InRange(BenchmarkingUtility.Measure(static () => Thread.Sleep(30)), 0.03, 10);

        var work = new TaskCompletionSource();
        var measuring = BenchmarkingUtility.Measure(work.Task);
        Thread.Sleep(30);
        work.SetResult();
        Assert.InRange(await measuring, 0.03, 10);

        await Assert.ThrowsAsync<IOException>(
            static () => BenchmarkingUtility.Measure(Task.FromException(new IOException("on purpose"))));
    }

    [Fact]
    public void The_time_of_a_task_is_logged_once_it_has_completed()
    {
        var lines = new List<string>();
        Log.OnLine += (_, line) => lines.Add(line);
        var loading = new TaskCompletionSource();

        BenchmarkingUtility.BenchAndLog(loading.Task, "loading");
        BenchmarkingUtility.BenchAndLog(static () => { }, "counting");
        BenchmarkingUtility.BenchAndLog(Task.FromException(new IOException("on purpose")), "saving");
        loading.SetResult();

        Assert.Equal(2, lines.Count);
        Assert.Matches(@"^\d\S* counting$", lines[0]);
        Assert.Matches(@"^\d\S* loading$", lines[1]);
    }
}
