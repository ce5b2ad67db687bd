using Framework;
using Xunit;

namespace Game.Tests;

public sealed class VariableEffectTests : GameTest
{
    const string Key = "Pears";

    public static TheoryData<Effect, string> Kinds => new()
    {
        { new SetBool { id = Key }, "28 28 -1" },
        { new SetBool { id = Key, value = false }, "-1 -1 28" },
        { new AddToInt { id = Key }, "8 9 9" },
        { new AddToIntDynamic { id = Key, addition = new GameStateInt { key = Key } }, "14 28 28" },
        { new AddToIntResetable { id = Key }, "8 9 0" },
        { new AddToIntResetable { id = Key, resetOnStop = false }, "8 9 9" },
        { new AddToIntBoostable { id = Key }, "9 11 11" },
        { new AddToIntBoostable { id = Key, valueGetter = new NaturalNumberValue { baseValue = 2 } }, "11 15 15" },
        { new ScheduleEventEffect { gameStateintName = Key, minLookahead = 2 }, "30 30 30" },
    };

    [Theory]
    [MemberData(nameof(Kinds))]
    public void An_effect_changes_its_variable_at_each_start_and_some_set_it_back(Effect effect, string values)
    {
        var twice = new BoostableAttribute { valueGetter = new MultiplierValue { baseMultiplier = 2.5f } };
        var carrier = new GameplayEffect { attributes = [twice] };
        GameState.SetInt(Key, 7);
        Action<GameplayEffect>[] steps = [effect.Start, effect.Start, effect.Stop];

        var results = steps.Select(step =>
        {
            step(carrier);
            return GameState.GetInt(Key);
        });

        Assert.Equal(values, string.Join(' ', results));
    }

    [Theory]
    [InlineData(0, 28, 32)]
    [InlineData(5, 28, 39)]
    [InlineData(5, 6, 0)]
    [InlineData(0, 0, 0)]
    public void An_event_is_scheduled_for_the_next_day_that_suits_it(int minLookahead, int maxLookahead, int day)
    {
        var fridays = new ScheduleCondition { schedule = new() { weekdays = [Date.WeekdayEnum.Friday] } };
        var schedule = new ScheduleEventEffect
        {
            gameStateintName = Key, scheduleCondition = fridays, minLookahead = minLookahead,
            maxLookahead = maxLookahead,
        };

        string log = CaptureLog(() => schedule.Start(new()));

        Assert.Equal((day, day == 0), (GameState.GetInt(Key), log.Contains($"Could not schedule {Key}")));
    }

    [Fact]
    public void A_variable_follows_a_number_until_the_effect_is_stopped()
    {
        var follow = new SetGameStateIntDynamic { propertyName = Key, intSource = new GameStateInt { key = "Trees" } };
        GameState.SetInt("Trees", 3);

        follow.Start(new());
        Assert.Equal(3, GameState.GetInt(Key));

        GameState.SetInt("Trees", 4);
        Play(0.01f);
        follow.Stop(new());
        GameState.SetInt("Trees", 5);
        Play(0.01f);
        Assert.Equal(4, GameState.GetInt(Key));
    }
}
