using System.Collections;
using Xunit;

namespace Engine.Tests;

public class WaitingTests : EngineTest
{
    class Walker : Component;

    readonly Walker walker = World.Add(new SceneObject { Components = [new Walker()] }).Get<Walker>()!;

    public static TheoryData<string, int> Waits => new()
    {
        { "a frame", 1 }, { "three frames", 3 }, { "game seconds", 4 }, { "real seconds", 2 }, { "no time at all", 1 }, { "until", 2 },
        { "further steps", 2 }, { "another routine", 2 }, { "a tween", 2 }, { "a task", 1 }, { "the end of the frame", 0 },
    };

    /// <summary>Frames last a tenth of a second; the game runs at half its speed.</summary>
    [Theory, MemberData(nameof(Waits))]
    public void A_routine_waits_as_long_as_it_should(string what, int frames)
    {
        Clock.Scale = 0.5f;
        int updates = 0;
        object? wait = null;
        IEnumerator Wait()
        {
            yield return wait = what switch
            {
                "a frame" => null,
                "three frames" => new Frames(3),
                "game seconds" => new Seconds(0.19f),
                "real seconds" => new RealSeconds(0.19f),
                "no time at all" => new Seconds(0),
                "until" => new Until(() => ++updates == 2),
                "further steps" => TwoFrames(),
                "another routine" => walker.StartCoroutine(TwoFrames()),
                "a tween" => Tween.Run(walker, 0.19f, _ => { }),
                "a task" => Task.FromException(new InvalidOperationException("a failed task is over too")),
                _ => new EndOfFrame(),
            };
            Record("over");
        }
        static IEnumerator TwoFrames() { yield return null; yield return null; }

        var routine = walker.StartCoroutine(Wait());
        AssertRecords("", () => { for (int i = 1; i < frames; i++) Frame.Step(0.1f); });
        AssertRecords("over", () => Frame.Step(0.1f));
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void The_steps_of_a_routine_cost_no_memory()
    {
        static IEnumerator ForEver() { while (true) yield return null; }
        walker.StartCoroutine(ForEver());
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.1f), calls: 10));
    }

    [Fact]
    public void A_routine_begins_at_once_and_ends_with_its_component()
    {
        IEnumerator Walk()
        {
            try
            {
                Record("first step");
                yield return null;
                Record("second step");
                while (true) yield return Rest();
            }
            finally { Record("home"); }
        }
        IEnumerator Rest()
        {
            try { yield return new Seconds(9); }
            finally { Record("awake"); }
        }

        AssertRecords("first step", () => walker.StartCoroutine(Walk()));
        AssertRecords("second step", () => Frame.Step(0.1f));
        AssertRecords("awake, home", () => walker.Enabled = false);
        AssertRecords("", () => walker.StartCoroutine(Walk()));
    }

    [Fact]
    public void A_routine_may_stop_itself_and_a_failing_one_ends()
    {
        IEnumerator Leave()
        {
            try
            {
                yield return null;
                walker.StopCoroutines();
                Record("still here");
                yield return null;
                Record("never");
            }
            finally { Record("gone"); }
        }
        IEnumerator Fail() { yield return null; throw new InvalidOperationException("on purpose"); }

        var failing = walker.StartCoroutine(Fail());
        Frame.Step(0.1f);
        Assert.True(failing.IsDone);
        walker.StartCoroutine(Leave());
        AssertRecords("still here, gone", () => { Frame.Step(0.1f); Frame.Step(0.1f); });
    }

    [Fact]
    public void A_wait_that_fails_ends_whoever_waits()
    {
        var wait = new Until(static () => Clock.Frame == 0 ? false : throw new InvalidOperationException("on purpose"));
        IEnumerator Wait() { yield return wait; Record("never"); }
        async Task Await() => await wait;

        var (routine, task) = (walker.StartCoroutine(Wait()), Await());
        AssertRecords("", () => Frame.Step(0.1f));
        Assert.Equal((true, "on purpose"), (routine.IsDone, task.Exception?.InnerException?.Message));
    }

    [Fact]
    public void A_routine_that_fails_on_its_way_out_keeps_nothing_from_being_destroyed()
    {
        static void Fail() => throw new InvalidOperationException("on purpose");
        static IEnumerator Leave()
        {
            try { yield return null; }
            finally { Fail(); }
        }

        walker.StartCoroutine(Leave());
        walker.Object.Destroy();
        Assert.Null(World.Get<Walker>());
    }

    [Fact]
    public void Tasks_wait_for_the_same_things_and_go_on_in_the_same_frame()
    {
        async void Wait()
        {
            await new Seconds(0);
            Record("at once");
            await walker.StartCoroutine(Once());
            Record("routine");
            await Tween.Run(walker, 0.1f, _ => { });
            Record("tween");
        }
        static IEnumerator Once() { yield return null; }

        AssertRecords("at once", Wait);
        AssertRecords("routine", () => Frame.Step(0.1f));
        AssertRecords("tween", () => Frame.Step(0.1f));
    }

    [Fact]
    public void Many_short_tasks_in_a_row_take_few_frames()
    {
        var before = SynchronizationContext.Current;
        MainThread.Install();
        try
        {
            var turns = new HashSet<(int Thread, long Frame)>();
            bool isDone = false;
            async void Work()
            {
                for (int i = 0; i < 300; i++)
                {
                    await Task.Run(() => i);
                    turns.Add((Environment.CurrentManagedThreadId, Clock.Frame));
                }
                isDone = true;
            }

            Work();
            while (!isDone) Frame.Step(0.01f);
            Assert.All(turns, turn => Assert.Equal(Environment.CurrentManagedThreadId, turn.Thread));
            Assert.InRange(turns.Count, 1, 200);            // one for each would be 300
        }
        finally { SynchronizationContext.SetSynchronizationContext(before); }
    }
}
