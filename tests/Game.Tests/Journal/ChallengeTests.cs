using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how a challenge goes from one state to the next, and what it announces and records.</summary>
public class ChallengeTests : GameTest
{
    readonly List<string> log = [];

    public ChallengeTests()
    {
        DeclaredVariables.InScripts = new Dictionary<string, object> { ["Pears"] = 0 };
        StatisticsData.Instance.Today.Day = new(Date.Today);
        Challenge.onChallengeActivated += _ => log.Add("active");
        Challenge.onChallengeCompleted += _ => log.Add("completed");
        Challenge.onChallengeStampCollected += _ => log.Add("stamped");
        Challenge.onChallengeStartedTesting += _ => log.Add("counts");
        Challenge.onChallengeStoppedTesting += _ => log.Add("rests");
    }

    static GameStateIntProgress Pears(int total) => new() { valueName = "Pears", total = total };

    static Challenge Create(IChallengeProgressProvider progress) =>
        new() { name = "challenge_Test", title = "", challengeProgressProvider = progress };

    static int CountOf(Challenge challenge, string action) =>
        challenge.TryGetOccurence(action, out var occurence) ? occurence.occurenceCount : 0;

    [Fact]
    public void Progress_moves_the_counter_and_completes_the_challenge_on_the_last_step()
    {
        var challenge = Create(Pears(total: 3));
        challenge.SetActive();

        var counters = new List<string>();
        foreach (int pears in (int[])[1, 2, 2, 3])
        {
            GameState.SetInt("Pears", pears);
            counters.Add(challenge.GetCounterText());
        }

        Assert.Equal(["1 / 3", "2 / 3", "2 / 3", "3 / 3"], counters);
        Assert.Equal(3, CountOf(challenge, Challenge.OC_PROGRESSED));
        Assert.Equal(["active", "counts", "rests", "completed", "stamped"], log);
        Assert.True(DayData.Today.ChallengesCompleted.Contains(challenge));
        Assert.Equal("challenge_Test Progress: 3 / 3 Ready to complete: True", CaptureLog(challenge.LogProgress));
    }

    [Fact]
    public void A_stamp_completes_the_challenge_first_and_comes_once()
    {
        var challenge = Create(new FromDialog());
        challenge.SetActive();
        challenge.SetStampCollected();
        challenge.SetStampCollected();
        challenge.SetActive();
        challenge.SetLocked();

        Assert.Equal(["active", "counts", "rests", "completed", "stamped"], log);
        Assert.Equal(1, CountOf(challenge, Challenge.OC_STAMP_COLLECTED));
        Assert.Equal(
            [Challenge.State.Completed, Challenge.State.StampCollected],
            Enum.GetValues<Challenge.State>().Where(challenge.IsState));
    }

    [Fact]
    public async Task The_challenges_of_a_loaded_run_are_announced_again_and_the_open_ones_go_on_counting()
    {
        var open = Create(Pears(total: 2));
        var done = new Challenge { name = "challenge_Done", title = "" };
        CMSManager.BuildCMSTree([open, done]);
        done.SetStampCollected();
        open.SetActive();
        GameState.SetInt("Pears", 1);

        var save = SaveJson.Read<GameSave>(GameSave.Instance!.Capture().ToText())!;
        GameSave.Instance.Dispose();
        log.Clear();
        Challenge.onChallengeUpdated += challenge => log.Add(challenge.name);
        Assert.True(await save.TryDeserialize());
        Assert.Equal(["challenge_Test", "active", "counts", "challenge_Done", "challenge_Done"], log);
        Assert.Equal(1, CountOf(open, Challenge.OC_UNLOCKED));

        GameState.SetInt("Pears", 2);
        Assert.True(open.IsCompleted);
    }

    [Fact]
    public void The_conditions_begin_and_lock_a_challenge_and_hold_its_stamp_back()
    {
        ScriptableToggle start = new(), locked = new(), stamp = new();
        var challenge = Create(Pears(total: 1));
        challenge.startCondition = start;
        challenge.lockCondition = locked;
        challenge.allowStampCollectionCondition = stamp;
        challenge.Setup();
        Assert.True(challenge.IsHidden);

        start.SetState(true);
        locked.SetState(true);
        Assert.True(challenge.IsLocked);
        GameState.SetInt("Pears", 1);                       // nobody is counting
        Assert.False(challenge.IsCompleted);

        locked.SetState(false);                             // reached by now, so it is completed at once
        Assert.True(challenge.IsCompleted);
        Assert.False(challenge.WasStampCollected);
        stamp.SetState(true);
        Assert.True(challenge.WasStampCollected);
    }

    public static TheoryData<IChallengeProgressProvider> CompleteFromTheStart =>
    [
        new EmptyChallengeProgress(),
        new CompletionCondition(),
        new ChallengeProgressCollection { _progressProviders = [new CompletionCondition(), Pears(total: 5)] },
        new ConditionalChallengeProgressProvider { challengeProgressProvider = new CompletionCondition() },
        new MultipleChallengeProgressProviders { progressProviders = [new EmptyChallengeProgress()] },
        new ConditionsProgress { total = 1, conditionals = [new()] },
        new DynamicFloatProgress { progress = 2 },
    ];

    [Theory]
    [MemberData(nameof(CompleteFromTheStart), DisableDiscoveryEnumeration = true)]
    public void A_goal_that_is_reached_already_completes_the_challenge_and_leaves_nothing_running(
        IChallengeProgressProvider progress)
    {
        var challenge = Create(progress);
        challenge.SetActive();

        Assert.True(challenge.WasStampCollected);
        Assert.False(challenge.IsTesting);
        Assert.NotEqual("counts", log.Last(static entry => entry is "counts" or "rests"));

        int changes = 0;
        challenge.onValueUpdated += () => changes++;
        GameState.SetInt("Pears", 4);
        Assert.Equal(0, changes);
    }

    [Fact]
    public void Firings_are_counted_from_0_after_a_reset_and_outlast_a_pause()
    {
        ScriptableEvent bell = new(), mishap = new();
        var challenge = Create(new ChallengeProgressTriggerCondition
        {
            id = "Bells", total = 3, triggerMechanism = new When { when = new OnEvent { _eventReceiver = bell } },
        });
        challenge.SetActive();
        bell.Invoke();
        bell.Invoke();
        challenge.StopTesting();
        bell.Invoke();
        Assert.Equal("2 / 3", challenge.GetCounterText());

        challenge.StartTesting();
        bell.Invoke();
        Assert.True(challenge.IsCompleted);

        var strict = Create(new ChallengeProgressTriggerCondition
        {
            id = "Strict", total = 2,
            triggerMechanism = new WhenReset
            {
                when = new OnEvent { _eventReceiver = bell }, reset = new OnEvent { _eventReceiver = mishap },
            },
        });
        strict.StartTesting();
        bell.Invoke();
        mishap.Invoke();
        bell.Invoke();
        Assert.Equal(1, strict.Progress);
    }

    [Fact]
    public void An_object_shows_in_one_state_of_a_challenge_and_asks_its_further_condition_only_then()
    {
        ScriptableToggle isMarketDay = new();
        var flag = World.Add(new SceneObject());
        var listener = WrittenComponents.Attach<ChallengeListener>(
            flag, """ "challenge": { "challenge": "challenge_Flag", "state": "Active" } """,
            """
            { "kind": "Challenge", "name": "challenge_Flag", "title": "", "challengeProgressProvider": "FromDialog",
              "journalPageName": "", "completedStamp": "wren" },
            """);
        Assert.False(flag.Active);

        listener.andCondition = isMarketDay;
        listener.onOn += () => log.Add("on");
        listener.onOff += () => log.Add("off");
        var challenge = listener.challenge.challenge;
        challenge.SetActive();
        isMarketDay.SetState(true);
        Assert.False(flag.Active);

        challenge.PingOnChallengeActive();
        Assert.True(flag.Active);
        challenge.SetLocked();
        Assert.False(flag.Active);
        Assert.Equal(["off", "on", "off"], log.Where(static entry => entry is "on" or "off"));
    }
}
