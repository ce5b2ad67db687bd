using Xunit;

namespace Engine.Tests;

/// <summary>Tests tweens, timelines and easing functions.</summary>
public class TweenTests : EngineTest
{
    readonly SceneObject target = World.Add(new SceneObject());
    float value = float.NaN;

    Tween Linear(float seconds, float delay = 0, int loops = 1, bool isPingPong = false, bool isScaled = false) =>
        new(target, seconds, progress => value = progress)
        {
            Ease = Easing.Linear,
            Delay = delay,
            Loops = loops,
            IsPingPong = isPingPong,
            UsesScaledTime = isScaled,
            OnStart = () => Record("start"),
            OnDone = () => Record("done"),
        };

    [Fact]
    public void A_tween_applies_its_start_value_at_once_and_reports_its_start_and_end()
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
    public void A_tween_without_duration_is_done_at_once() =>
        AssertRecords("start, done", () => Assert.True(Linear(0).Play().IsDone));

    [Fact]
    public void A_tween_without_duration_still_waits_for_its_delay()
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
    public void A_looping_tween_repeats_or_ping_pongs(int loops, bool isPingPong, float seconds, float progress)
    {
        Linear(1, loops: loops, isPingPong: isPingPong).Play();
        Step(seconds);
        Assert.Equal(progress, value, 0.01f);
    }

    [Fact]
    public void A_tween_can_be_reversed_replayed_and_rewound()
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
    public void A_tween_in_scaled_time_stops_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        Linear(1, isScaled: true).Play();
        Step(1);
        Assert.Equal(0, value);
    }

    [Fact]
    public void All_tweens_on_a_target_can_be_stopped_or_finished()
    {
        var other = Tween.Run(World.Add(new SceneObject()), 1, _ => { });
        var tween = Linear(1).Play();
        Step(0.5f);
        AssertRecords("", () => Assert.Equal(1, Tween.StopAll(target)));
        Assert.Equal(0.5f, value);

        tween.Play();
        AssertRecords("done", () => Assert.Equal(1, Tween.FinishAll(target)));
        Assert.False(other.IsDone);
        Assert.Equal(1, Tween.StopAll());
    }

    [Fact]
    public void A_tween_stops_when_its_target_is_destroyed_or_its_callback_throws()
    {
        var tween = Linear(1).Play();
        target.Destroy();
        AssertRecords("", () => Step(2));
        Assert.True(tween.IsDone);

        int calls = 0;
        Tween.Run(World.Add(new SceneObject()), 1, _ =>
        {
            if (calls++ > 0) throw new InvalidOperationException("on purpose");
        });
        Step(0.1f);
        Step(0.1f);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void A_timeline_plays_its_parts_both_ways_and_the_earliest_sets_the_start_value()
    {
        float position = 0, size = 0;
        var entrance = new Tween(target,
            new Tween(target, 0.2f, progress => position = progress) { Ease = Easing.Linear },
            new Tween(target, 0.2f, progress => size = progress) { Ease = Easing.Linear, Delay = 0.1f },
            new Tween(target, 0.2f, progress => size = 1 + progress)
            {
                Ease = Easing.Linear,
                Delay = 0.3f,
                OnStart = () => Record("punch"),
            });

        AssertRecords("", () => entrance.Play());
        Assert.Equal((0, 0), (position, size));
        Step(0.2f);
        Assert.Equal((1, 0.5f), (position, size));
        AssertRecords("punch", () => Step(0.2f));
        Assert.Equal(1.5f, size, 0.001f);

        entrance.PlayBackwards();
        Step(0.25f);
        Assert.Equal(0.75f, position, 0.001f);
        Assert.Equal(0.25f, size, 0.001f);
        Step(1);
        Assert.Equal((0, 0), (position, size));
    }

    [Fact]
    public void Parts_without_duration_are_cues_on_a_timeline()
    {
        new Tween(target, Cue(0, "curtain"), Cue(1, "wave"), Cue(1.1f, "bow")).Play();
        AssertRecords("", () => Step(0.9f));
        AssertRecords("wave, bow", () => Step(0.3f));

        Tween Cue(float time, string what) => new(target, 0, _ => { }) { Delay = time, OnDone = () => Record(what) };
    }

    public static TheoryData<string> EasingNames => [.. typeof(Easing).GetFields().Select(easing => easing.Name)];

    [Theory, MemberData(nameof(EasingNames))]
    public void Every_easing_function_begins_at_0_and_ends_at_1(string name)
    {
        var ease = (Ease)typeof(Easing).GetField(name)!.GetValue(null)!;
        Assert.Equal((0, 1), (ease(0), ease(1)));
        Assert.All(Enumerable.Range(0, 100), i => Assert.InRange(ease(i / 100f), -0.5f, 1.5f));
    }

    [Fact]
    public void A_punch_oscillates_around_0_and_dies_down()
    {
        var soft = Easing.Punch(2, elasticity: 0.5f);
        var samples = new[] { 0, 0.125f, 0.375f, 1 }.Select(progress => MathF.Round(soft(progress), 4));
        Assert.Equal([0, 0.875f, -0.5f * 0.625f, 0], samples);
    }

    static void Step(float seconds) => Frame.Step(seconds);
}
