using Engine;
using Framework;
using Xunit;
using static Framework.InitializationStep;

namespace Game.Tests;

/// <summary>Tests sequential and parallel start-up steps.</summary>
public class InitializationStepTests : GameTest
{
    readonly List<string> ran = [];

    [Fact]
    public async Task The_first_failure_ends_a_sequence_and_is_logged_by_every_enclosing_step()
    {
        var failure = new InvalidOperationException("on purpose");
        var tree = Sequential("Root", Sequential("Part", Step("A"), new("B", () => throw failure), Step("C")));
        var log = new List<string>();
        Log.OnLine += (_, line) => log.Add(line.Split(' ')[0]);
        Assert.Same(failure, await Assert.ThrowsAsync<InvalidOperationException>(tree.InitAsync));
        Assert.Equal(["A"], ran);
        Assert.Equal(["[B]", "[Part]", "[Root]"], log);
        Assert.Equal("B", FailedStep);
    }

    [Fact]
    public async Task Parallel_steps_all_finish_before_a_failure_is_reported()
    {
        var slow = new TaskCompletionSource();
        var all = Parallel("All",
            new("A", () => throw new InvalidOperationException("first")),
            new("B", () => slow.Task),
            Step("C")).InitAsync();
        Assert.Equal(["C"], ran);
        Assert.False(all.IsCompleted);
        slow.SetResult();
        Assert.Equal("first", (await Assert.ThrowsAsync<InvalidOperationException>(() => all)).Message);
    }

    [Fact]
    public async Task Mistakes_in_the_content_of_parallel_steps_are_reported_together_and_each_once()
    {
        var all = Parallel("All",
            Fail("a.json(1): a mistake"),
            Parallel("Models", Fail("b.txt(2): a mistake"), Fail("a.json(1): a mistake")));
        var error = await Assert.ThrowsAsync<ContentError>(all.InitAsync);
        Assert.Equal("a.json(1): a mistake\nb.txt(2): a mistake", error.Message);

        static InitializationStep Fail(string mistake) => new(mistake, () => throw new ContentError(mistake));
    }

    InitializationStep Step(string name) => new(name, () => ran.Add(name));
}
