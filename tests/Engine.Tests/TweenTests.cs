using Xunit;

namespace Engine.Tests;

public class TweenTests : EngineTest
{
    readonly SceneObject target = World.Add(new SceneObject());
    float value = float.NaN;

    Tween Linear(float seconds, float delay = 0, int rounds = 1, bool thereAndBack = false, bool inGameTime = false) =>
        new(target, seconds, share => value = share)
        {
            Ease = Easing.Linear, Delay = delay, Loops = rounds, IsPingPong = thereAndBack, UsesScaledTime = inGameTime,
            OnStart = () => Record("start"), OnDone = () => Record("done"),
        };

    [Fact]
    public void It_shows_its_start_at_once_and_reports_its_beginning_and_its_end()
    {
        var tween = Linear(1, delay: 0.5f);
        AssertRecords("", () => tween.Play());
        Assert.Equal(0, value);
        AssertRecords("start", () => Step(0.75f));
        Assert.Equal(0.25f, value);
        Assert.Equal(0.25f, tween.Elapsed);
        AssertRecords("done", () => Step(5));
        Assert.Equal((1, true), (value, tween.IsDone));
    }

    [Fact]
    public void One_without_duration_is_over_at_once() =>
        AssertRecords("start, done", () => Assert.True(Linear(0).Play().IsDone));

    [Fact]
    public void One_without_duration_still_keeps_its_delay()
    {
        Linear(0, delay: 1).Play();
        Step(0.5f);
        Assert.Equal(0, value);
        AssertRecords("start, done", () => Step(0.5f));
        Assert.Equal(1, value);
    }

    [Theory]
    [InlineData(1, false, 0.25f, 0.25f)]
    [InlineData(3, false, 1.25f, 0.25f)]
    [InlineData(3, true, 1.25f, 0.75f)]
    [InlineData(2, true, 9, 0)]
    [InlineData(Tween.Forever, true, 100_000.25f, 0.25f)]
    public void It_can_go_several_rounds(int rounds, bool thereAndBack, float seconds, float share)
    {
        Linear(1, rounds: rounds, thereAndBack: thereAndBack).Play();
        Step(seconds);
        Assert.Equal(share, value, 0.01f);
    }

    [Fact]
    public void It_can_be_played_both_ways_and_again()
    {
        var tween = Linear(1).Play();
        Step(0.75f);
        tween.PlayBackwards();
        Step(0.5f);
        Assert.Equal(0.25f, value);
        AssertRecords("", () => Step(1));
        Assert.Equal((0, true), (value, tween.IsDone));
        AssertRecords("start", () => tween.Play());
        AssertRecords("done", () => Step(1));
        AssertRecords("start", () => tween.Restart());
        Assert.Equal(0, value);
        AssertRecords("", () => tween.Finish(silently: true));
        Assert.Equal(1, value);
        AssertRecords("", () => Linear(1).Rewind());
        AssertRecords("start", () => Linear(1).Restart());
    }

    [Fact]
    public void Game_time_can_stand_still()
    {
        Clock.Scale = 0;
        Linear(1, inGameTime: true).Play();
        Step(1);
        Assert.Equal(0, value);
    }

    [Fact]
    public void Everything_on_a_target_can_be_stopped_or_finished()
    {
        Tween other = Tween.Run(World.Add(new SceneObject()), 1, _ => { }), tween = Linear(1).Play();
        Step(0.5f);
        AssertRecords("", () => Assert.Equal(1, Tween.StopAll(target)));
        Assert.Equal(0.5f, value);
        tween.Play();
        AssertRecords("done", () => Assert.Equal(1, Tween.FinishAll(target)));
        Assert.False(other.IsDone);
        Assert.Equal(1, Tween.StopAll());
    }

    [Fact]
    public void It_ends_silently_with_its_target_and_loudly_with_an_error()
    {
        var tween = Linear(1).Play();
        target.Destroy();
        AssertRecords("", () => Step(2));
        Assert.True(tween.IsDone);
        int calls = 0;
        Tween.Run(World.Add(new SceneObject()), 1, _ => { if (calls++ > 0) throw new InvalidOperationException("on purpose"); });
        Step(0.1f);
        Step(0.1f);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Several_play_as_one_and_the_first_decides_how_it_starts()
    {
        float place = 0, size = 0;
        var entrance = new Tween(target,
            new Tween(target, 0.2f, share => place = share) { Ease = Easing.Linear },
            new Tween(target, 0.2f, share => size = share) { Ease = Easing.Linear, Delay = 0.1f },
            new Tween(target, 0.2f, share => size = 1 + share) { Ease = Easing.Linear, Delay = 0.3f, OnStart = () => Record("punch") });
        AssertRecords("", () => entrance.Play());
        Assert.Equal((0, 0), (place, size));
        Step(0.2f);
        Assert.Equal((1, 0.5f), (place, size));
        AssertRecords("punch", () => Step(0.2f));
        Assert.Equal(1.5f, size, 0.001f);
        entrance.PlayBackwards();
        Step(0.25f);
        Assert.Equal(0.75f, place, 0.001f);
        Assert.Equal(0.25f, size, 0.001f);
        Step(1);
        Assert.Equal((0, 0), (place, size));
    }

    [Fact]
    public void Parts_without_duration_are_cues_on_a_timeline()
    {
        new Tween(target, Cue(0, "curtain"), Cue(1, "wave"), Cue(1.1f, "bow")).Play();
        AssertRecords("", () => Step(0.9f));
        AssertRecords("wave, bow", () => Step(0.3f));

        Tween Cue(float time, string what) => new(target, 0, _ => { }) { Delay = time, OnDone = () => Record(what) };
    }

    public static TheoryData<string> AllEases => [.. typeof(Easing).GetFields().Select(one => one.Name)];

    [Theory, MemberData(nameof(AllEases))]
    public void Every_ease_begins_at_0_and_ends_at_1(string name)
    {
        var ease = (Ease)typeof(Easing).GetField(name)!.GetValue(null)!;
        Assert.Equal((0, 1), (ease(0), ease(1)));
        Assert.All(Enumerable.Range(0, 100), i => Assert.InRange(ease(i / 100f), -0.5f, 1.5f));
    }

    [Fact]
    public void A_punch_swings_around_its_rest()
    {
        var soft = Easing.Punch(2, elasticity: 0.5f);
        Assert.Equal([0, 0.875f, -0.5f * 0.625f, 0], new[] { 0, 0.125f, 0.375f, 1 }.Select(share => MathF.Round(soft(share), 4)));
    }

    static void Step(float seconds) => Frame.Step(seconds);
}
