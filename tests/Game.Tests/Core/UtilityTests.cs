using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests state machines, job queues, pools, random picks and genres.</summary>
public class UtilityTests : GameTest
{
    class Timer : Component;

    class Visit(State first) : StateMachine
    {
        public override void Start() => SetState(first);
    }

    [Fact]
    public void A_state_machine_follows_its_links_and_ends_in_no_state()
    {
        var done = new List<string>();
        var come = new State(() => done.Add("come"));
        var browse = new State(() => done.Add("browse"), () => done.Add("read"));
        come.Next = () => browse;
        browse.Previous = () => come;
        var visit = new Visit(come);
        Action[] steps =
        [
            visit.Start, visit.AdvanceState, visit.Update, visit.PreviousState,
            visit.AdvanceState, visit.AdvanceState, visit.Update,
        ];
        foreach (var step in steps) step();
        Assert.Equal(["come", "browse", "read", "come", "browse"], done);
        Assert.Null(visit.currentState);
    }

    [Fact]
    public async Task Queued_jobs_run_by_priority_despite_a_failure()
    {
        var done = new List<string>();
        var queue = new AsyncPriorityQueue();
        Add("A", 5);
        Add("B", 5);
        queue.AddTask(7, () => throw new InvalidOperationException("on purpose"));
        queue.AddTask(10, async () =>
        {
            await Task.Yield();
            done.Add("C");
            Add("late", 6);
        });
        Add("D", -1);
        await queue.ExecuteAndClear();
        Assert.Equal(["C", "late", "B", "A", "D"], done);

        void Add(string name, int priority) => queue.AddTask(priority, () =>
        {
            done.Add(name);
            return Task.CompletedTask;
        });
    }

    [Fact]
    public void Queued_jobs_that_nobody_waits_for_start_together_in_their_order()
    {
        var done = new List<string>();
        var gate = new TaskCompletionSource();
        var queue = new AsyncPriorityQueue();
        queue.AddTask(1, () => Finish("late"));
        queue.AddTask(2, async () =>
        {
            done.Add("begun");
            await gate.Task;
        });
        queue.AddTask(3, () => throw new InvalidOperationException("on purpose"));
        Assert.Contains("on purpose", CaptureLog(queue.ExecuteUnYieldedAndClear));
        Assert.Equal(["begun", "late"], done);
        Assert.True(queue.Empty);
        gate.SetResult();

        Task Finish(string name)
        {
            done.Add(name);
            return Task.CompletedTask;
        }
    }

    [Fact]
    public void A_component_acts_on_the_result_of_a_task_unless_that_fails()
    {
        var timer = new Timer();
        World.Add(new SceneObject { Components = [timer] });
        var done = new List<string>();
        var (answer, failure) = (new TaskCompletionSource<int>(), new TaskCompletionSource<int>());
        timer.DoAfter(answer.Task, number => done.Add($"{number}"));
        timer.DoAfter(failure.Task, _ => done.Add("never"));
        timer.DoAfter((Task)failure.Task, () => done.Add("failed"));
        timer.DoAfter(((IEnumerable<object?>)[null, null]).GetEnumerator(), () => done.Add("iterated"));
        Play(0.05f);
        Assert.Equal(["iterated"], done);

        answer.SetResult(7);
        failure.SetException(new IOException("the disk is gone"));
        Assert.Contains("the disk is gone", CaptureLog(static () => Play(0.05f)));
        Assert.Equal(["iterated", "7", "failed"], done);
    }

    [Fact]
    public void A_pause_holds_back_a_scaled_delay_but_not_a_real_time_one()
    {
        var timer = new Timer();
        World.Add(new SceneObject { Components = [timer] });
        var done = new List<string>();
        timer.DoAfter(0.05f, () => done.Add("game"));
        timer.DoAfterRealtime(0.05f, () => done.Add("real"));
        Clock.Scale = 0;
        for (int i = 0; i < 5; i++) Frame.Step(0.02f);
        Assert.Equal(["real"], done);
        Clock.Scale = 1;
        for (int i = 0; i < 5; i++) Frame.Step(0.02f);
        Assert.Equal(["real", "game"], done);
    }

    [Fact]
    public void A_pool_reuses_inactive_objects_and_replaces_destroyed_ones()
    {
        var root = World.Add(new SceneObject("list"));
        var rows = new PoolProvider<SceneObject>(root, () => new SceneObject("row"));
        var first = rows.Get();
        Assert.NotSame(first, rows.Get());
        first.Active = false;
        Assert.Same(first, rows.Get());

        root.Children[1].Destroy();
        Assert.Equal(3, rows.GetAmountAndReset(3).Count);
        Assert.Equal([false, false, false], root.Children.Select(row => row.Active));
    }

    [Fact]
    public void The_same_seed_draws_the_same_on_every_machine()
    {
        Assert.Equal(0.0904419273f, SeedProviderUtility.GetRandom(42, 0, 1));
        Assert.Equal(16.681065f, new Random(42).NextFloat(10, 20));
        Assert.Equal(35, SeedProvider.Day.GetSeed());
        Assert.Equal(12, SeedProvider.Day.GetSeed(new Date(5)));
    }

    [Theory]
    [InlineData(0, "boat")]
    [InlineData(5, "boat")]
    [InlineData(2.5f, "raft")]
    [InlineData(4.5f, "boat")]
    [InlineData(-7, "raft")]
    public void A_seed_always_picks_the_same_weighted_entry(float seed, string picked)
    {
        string[] craft = ["boat", "wreck", "raft"];
        Dictionary<string, float> weights = new() { ["boat"] = 1, ["wreck"] = -2, ["raft"] = 3 };
        Assert.True(Cards.TryGetWeightedGenericBySeed(craft, name => weights[name], seed, out var entry));
        Assert.Equal(picked, entry);
        Assert.False(Cards.TryGetWeightedGenericBySeed(craft, static _ => 0, seed, out _));
    }

    [Fact]
    public void Dice_and_cards_keep_to_their_bounds()
    {
        var rolls = Enumerable.Range(0, 500).Select(static _ => Dice.RollDX(6)).ToHashSet();
        Assert.Equal([1, 2, 3, 4, 5, 6], rolls.Order());
        Assert.Equal(5, Dice.RollMultipleDX(6, 0, 0, 0, min: 5, max: 10));
        Assert.Equal(23, Dice.RollMultipleDX(1, times: 3, additionPerRoll: 5, additionToTotal: 5, min: 0, max: 99));
        Assert.Null(Cards.RandomEntry(Array.Empty<string>()));
        int[] deck = [1, 2, 3, 4];
        Assert.Equal(deck, Cards.ShuffledDuplicate(deck).Order());
    }

    [Fact]
    public void Cards_are_drawn_from_piles()
    {
        List<string> pile = ["a", "b", "c", "d"], discarded = [];
        Assert.Equal(("d", "a"), (Cards.Draw(pile), Cards.Draw(pile, discarded)));
        Assert.Equal(["a"], discarded);
        Assert.Equal(("c", null), (Cards.RandomEntryWithout(pile, "b"), Cards.RandomEntryWithout(discarded, "a")));
        Assert.NotEqual(Cards.RemoveRandomEntry(pile), Assert.Single(pile));
    }

    [Theory]
    [InlineData("Fantasy", Genre.Fantasy, true)]
    [InlineData("fantasy", Genre.Fantasy, false)]
    [InlineData("None", Genre.None, false)]
    [InlineData("cookery", Genre.Crime, false)]
    [InlineData("3", Genre.Crime, false)]
    public void Genre_names_parse_ignoring_case_and_default_to_crime(string name, Genre genre, bool isExact) =>
        Assert.Equal((genre, isExact), (GenreUtility.ToGenre(name), GenreUtility.IsGenre(name)));

    [Fact]
    public void A_count_for_each_genre_is_logged_with_its_name()
    {
        aint[] books = [4, 0, 9];
        string log = CaptureLog(() => GenreUtility.LogGenres(books));
        Assert.Equal(["Crime: 4", "Drama: 0", "Fact: 9"], log.Split(Environment.NewLine));
    }

    [Fact]
    public void Genres_wrap_around()
    {
        Assert.Equal(Genre.Travel, GenreUtility.AsGenre(-8));
        Assert.Equal((Genre.Crime, Genre.Kids), (Genre.Travel.NextGenre(), Genre.None.PrevGenre()));
        Assert.Equal(Genre.Drama, Genre.All.NextGenre());
    }
}
