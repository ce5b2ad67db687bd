using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests when mechanisms start, stop and reset their effects during a shop day.</summary>
public sealed class TriggerMechanismTests : IClassFixture<TriggerMechanismTests.Day>, IDisposable
{
    const float FrameSeconds = 1 / 8f;          // exact in binary, so that the frames meet whole seconds

    readonly ScriptableEvent bell = new(), drum = new();
    readonly GameplayEffect effect = new() { name = "effect_Bell" };
    readonly List<string> calls = [];
    readonly GameHost game;

    public TriggerMechanismTests(Day day)
    {
        game = day.Host;
        game.Attach();
    }

    OnEvent Bell => new() { _eventReceiver = bell };
    OnEvent Drum => new() { _eventReceiver = drum };

    /// <summary>A mechanism by the name that a test case gives it.</summary>
    Dictionary<string, TriggerMechanism> Mechanisms => new()
    {
        ["WhenFor"] = new WhenFor { when = Bell },
        ["WhenFor without rest"] = new WhenFor { when = Bell, secondsCoolDown = 0 },
        ["WhenFor unlocked"] = new WhenFor { when = Bell, lockWhileRunning = false },
        ["For"] = new For { durationProvider = 3 },
        ["OnOff"] = new OnOff { on = Bell, off = Drum },
        ["WhenReset"] = new WhenReset { when = Bell, reset = Drum },
        ["When"] = new When { when = Bell },
    };

    public void Dispose() => game.Detach();

    /// <summary>The seconds at which the bell and the drum sound, and what follows until second 16.</summary>
    [Theory]
    [InlineData(
        "WhenFor", "0 3 6 7", "", "0 start, 0 runs 5, 5 stop, 5 rests 2, 7 start, 7 runs 5, 12 stop, 12 rests 2")]
    [InlineData("WhenFor without rest", "0 3 5", "", "0 start, 0 runs 5, 5 stop, 5 start, 5 runs 5, 10 stop")]
    [InlineData("WhenFor unlocked", "0 3 9", "", "0 start, 0 runs 5, 3 start, 3 runs 5, 8 stop, 8 rests 2")]
    [InlineData("For", "", "", "0 start, 0 runs 3, 3 stop")]
    [InlineData("OnOff", "1 2 5", "3 4 6", "1 start, 3 stop, 5 start, 6 stop")]
    [InlineData("OnOff", "1", "", "1 start")]
    [InlineData("WhenReset", "1 2 4", "0 3", "0 reset, 1 start, 2 start, 3 reset, 4 start, 16 stop")]
    [InlineData("When", "1 2", "", "1 start, 2 start")]
    public void A_mechanism_follows_its_triggers_and_its_timer(string name, string bells, string drums, string expected)
    {
        double startTime = Clock.Time;
        var mechanism = Mechanisms[name];
        mechanism.source = effect;
        GameplayEffectActivationHandler.Subscribe(effect.EffectHash, RecordTimer, fireIfAvailable: false);

        mechanism.Setup(() => Record("start"), () => Record("stop"), () => Record("reset"));
        for (int second = 0; second < 16; second++)
        {
            if (bells.Split(' ').Contains($"{second}")) bell.Invoke();
            if (drums.Split(' ').Contains($"{second}")) drum.Invoke();
            game.Play(1);
        }

        mechanism.Dispose();
        bell.Invoke();
        Assert.Equal(expected, string.Join(", ", calls));

        void Record(string call) => calls.Add($"{Clock.Time - startTime} {call}");

        void RecordTimer(GameplayEffectActivationEvent timer) => Record(
            $"{(timer.activationState is ActivationState.Activated ? "runs" : "rests")} {timer.duration}");
    }

    [Theory]
    [InlineData(0.5f, 2, 100)]
    [InlineData(0, 2, 0)]
    [InlineData(0.25f, 1, 25)]
    public void The_chance_of_a_mechanism_is_multiplied_by_the_attributes(
        float chance, float factor, int percentOfFirings)
    {
        const int Firings = 2000;

        var luck = new BoostableAttribute { name = "property_Luck" };
        new BoostProperty { property = luck, value = 100 * (factor - 1) }.Start(new());
        effect.attributes = [luck];

        var mechanism = new WhenWithChance { when = Bell, baseChance = chance, source = effect };
        mechanism.Setup(() => calls.Add("start"), null, null);
        for (int i = 0; i < Firings; i++) bell.Invoke();

        Assert.InRange(100f * calls.Count / Firings, percentOfFirings - 4, percentOfFirings + 4);
        Assert.Contains($" {percentOfFirings}% ", mechanism.GetDescription());
    }

    [Fact]
    public void Effects_that_end_their_own_mechanism_leave_nothing_running()
    {
        foreach (var (name, mechanism) in Mechanisms)
        {
            calls.Clear();
            mechanism.source = effect;
            mechanism.Setup(() => { calls.Add("start"); mechanism.Dispose(); }, () => calls.Add("stop"), null);
            bell.Invoke();
            bell.Invoke();
            drum.Invoke();
            game.Play(8);
            Assert.True(calls is ["start"] or ["start", "stop"], $"{name}: {string.Join(", ", calls)}");
        }
    }

    /// <summary>A shop day whose doors stay shut, so that nothing else happens in it.</summary>
    public sealed class Day : IDisposable
    {
        public Day() => Host.UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo("MarketSquare");

        public GameHost Host { get; } = new() { FrameSeconds = FrameSeconds };

        public void Dispose() => Host.Dispose();
    }
}
