using System.Collections;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests coroutines, waits and awaiting on the main thread.</summary>
public class CoroutineTests : EngineTest
{
    class Owner : Component;

    sealed class Waker(Action wake) : Component
    {
        protected override void OnEnabled() => wake();
    }

    readonly Owner owner = World.Add(new SceneObject { Components = [new Owner()] }).Get<Owner>()!;

    public static TheoryData<string, int> Waits => new()
    {
        { "a frame", 1 },
        { "three frames", 3 },
        { "game seconds", 4 },
        { "real seconds", 2 },
        { "no time at all", 1 },
        { "until", 2 },
        { "a nested iterator", 2 },
        { "another coroutine", 2 },
        { "a tween", 2 },
        { "a task", 1 },
        { "the end of the frame", 0 },
    };

    // Each frame lasts 0.1 seconds, at a time scale of 0.5.
    [Theory, MemberData(nameof(Waits))]
    public void A_coroutine_resumes_in_the_frame_in_which_its_wait_ends(string what, int frames)
    {
        Clock.Scale = 0.5f;
        int updates = 0;

        IEnumerator Wait()
        {
            yield return what switch
            {
                "a frame" => null,
                "three frames" => new Frames(3),
                "game seconds" => new Seconds(0.19f),
                "real seconds" => new RealSeconds(0.19f),
                "no time at all" => new Seconds(0),
                "until" => new Until(() => ++updates == 2),
                "a nested iterator" => TwoFrames(),
                "another coroutine" => owner.StartCoroutine(TwoFrames()),
                "a tween" => Tween.Run(owner, 0.19f, _ => { }),
                "a task" => Task.FromException(new InvalidOperationException("a failed task is over too")),
                _ => new EndOfFrame(),
            };
            Record("over");
        }

        static IEnumerator TwoFrames()
        {
            yield return null;
            yield return null;
        }

        var coroutine = owner.StartCoroutine(Wait());
        AssertRecords("", () => { for (int i = 1; i < frames; i++) Frame.Step(0.1f); });
        AssertRecords("over", () => Frame.Step(0.1f));
        Assert.True(coroutine.IsDone);
    }

    [Theory]
    [InlineData(false, false, "hello")]
    [InlineData(false, true, "")]
    [InlineData(true, false, "hello")]
    [InlineData(true, true, "")]
    public void A_coroutine_can_begin_on_a_component_that_is_enabled_after_its_caller(
        bool isOnChild, bool isHidden, string records)
    {
        IEnumerator Greet()
        {
            yield return null;
            Record("hello");
        }

        var later = new Owner();
        var hider = new Waker(() => later.Object.Root.Active = !isHidden);
        var root = new SceneObject { Components = [new Waker(() => later.StartCoroutine(Greet())), hider] };
        (isOnChild ? root.Add(new SceneObject()) : root).Add(later);
        World.Add(root);
        AssertRecords(records, () => Frame.Step(0.1f));
    }

    [Fact]
    public void Resuming_a_coroutine_allocates_nothing()
    {
        static IEnumerator ForEver()
        {
            while (true) yield return null;
        }

        owner.StartCoroutine(ForEver());
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.1f), calls: 10));
    }

    [Fact]
    public void A_coroutine_starts_at_once_and_runs_its_finally_blocks_when_its_component_is_disabled()
    {
        IEnumerator Outer()
        {
            try
            {
                Record("first step");
                yield return null;
                Record("second step");
                while (true) yield return Inner();
            }
            finally
            {
                Record("outer finally");
            }
        }

        IEnumerator Inner()
        {
            try
            {
                yield return new Seconds(9);
            }
            finally
            {
                Record("inner finally");
            }
        }

        AssertRecords("first step", () => owner.StartCoroutine(Outer()));
        AssertRecords("second step", () => Frame.Step(0.1f));
        AssertRecords("inner finally, outer finally", () => owner.Enabled = false);
        AssertRecords("", () => owner.StartCoroutine(Outer()));
    }

    [Fact]
    public void A_coroutine_ends_when_it_throws_or_stops_itself()
    {
        IEnumerator StopItself()
        {
            try
            {
                yield return null;
                owner.StopCoroutines();
                Record("still here");
                yield return null;
                Record("never");
            }
            finally
            {
                Record("gone");
            }
        }

        IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }

        var failing = owner.StartCoroutine(Fail());
        Frame.Step(0.1f);
        Assert.True(failing.IsDone);

        owner.StartCoroutine(StopItself());
        AssertRecords("still here, gone", () =>
        {
            Frame.Step(0.1f);
            Frame.Step(0.1f);
        });
    }

    [Fact]
    public void A_wait_that_throws_ends_the_coroutines_and_tasks_waiting_for_it()
    {
        var wait = new Until(static () =>
            Clock.Frame == 0 ? false : throw new InvalidOperationException("on purpose"));

        IEnumerator Wait()
        {
            yield return wait;
            Record("never");
        }

        async Task Await() => await wait;

        var coroutine = owner.StartCoroutine(Wait());
        var task = Await();
        AssertRecords("", () => Frame.Step(0.1f));
        Assert.Equal((true, "on purpose"), (coroutine.IsDone, task.Exception?.InnerException?.Message));
    }

    [Fact]
    public void An_exception_in_a_finally_block_does_not_prevent_the_owner_from_being_destroyed()
    {
        static void Fail() => throw new InvalidOperationException("on purpose");

        static IEnumerator ThrowInFinally()
        {
            try
            {
                yield return null;
            }
            finally
            {
                Fail();
            }
        }

        owner.StartCoroutine(ThrowInFinally());
        owner.Object.Destroy();
        Assert.Null(World.Get<Owner>());
    }

    [Fact]
    public void A_task_can_await_any_wait_and_resumes_in_the_frame_in_which_it_ends()
    {
        async void Wait()
        {
            await new Seconds(0);
            Record("at once");
            await owner.StartCoroutine(Once());
            Record("coroutine");
            await Tween.Run(owner, 0.1f, _ => { });
            Record("tween");
        }

        static IEnumerator Once()
        {
            yield return null;
        }

        AssertRecords("at once", Wait);
        AssertRecords("coroutine", () => Frame.Step(0.1f));
        AssertRecords("tween", () => Frame.Step(0.1f));
    }

    [Fact]
    public void Many_short_awaits_in_a_row_resume_on_the_main_thread_within_few_frames()
    {
        var previousContext = SynchronizationContext.Current;
        MainThread.Install();
        try
        {
            // A busy machine can starve the worker threads for a whole round, so the best round counts.
            const int MaxFrames = 200;          // a frame for each await would make 300
            const int MaxRounds = 50;
            int frames = int.MaxValue;
            for (int round = 0; round < MaxRounds && frames > MaxFrames; round++) frames = CountResumingFrames();

            Assert.InRange(frames, 1, MaxFrames);
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(previousContext);
        }
    }

    /// <summary>
    /// Awaits 300 short jobs in a row, asserts that each resumes on this thread, and returns in how many frames.
    /// </summary>
    static int CountResumingFrames()
    {
        var resumes = new HashSet<(int Thread, long Frame)>();
        var work = Work();
        while (!work.IsCompleted) Frame.Step(0.01f);

        Assert.All(resumes, resume => Assert.Equal(Environment.CurrentManagedThreadId, resume.Thread));
        return resumes.Count;

        async Task Work()
        {
            for (int i = 0; i < 300; i++)
            {
                // Without ForceYielding, a job that is done before the await would bypass the main thread's queue.
                await Task.Run(static () => { }).ConfigureAwait(
                    ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);
                resumes.Add((Environment.CurrentManagedThreadId, Clock.Frame));
            }
        }
    }
}
