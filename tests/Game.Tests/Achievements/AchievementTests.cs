using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how counters change, and what the game service hears of it.</summary>
public sealed class AchievementTests : GameTest
{
    const string Pears = "pears";

    readonly TestAccount service = new();
    readonly IGameService usual = GameAccount.Service;
    readonly AchievementProgress pears = new() { name = "progress_pears", id = Pears };
    readonly GameplayEffect carrier = new();

    public AchievementTests() => GameAccount.Service = service;

    /// <summary>What the service has been told since the last call.</summary>
    string Reports
    {
        get
        {
            string reports = string.Join(", ", service.Reports);
            service.Reports.Clear();
            return reports;
        }
    }

    public override void Dispose()
    {
        GameAccount.Service = usual;
        base.Dispose();
    }

    [Theory]
    [InlineData(false, null, null, 7, 5, 5)]
    [InlineData(true, null, null, 7, 5, null)]          // refused
    [InlineData(true, null, null, 7, 7, 7)]
    [InlineData(false, null, 10, 10, 15, 10)]
    [InlineData(false, 3, null, 7, -4, 3)]
    [InlineData(false, 3, 1, 0, 2, 3)]                  // of contradictory limits the lower one counts
    public void A_counter_keeps_within_its_limits_and_reports_what_it_accepts(
        bool incrementOnly, int? min, int? max, int before, int value, int? after)
    {
        pears.incrementOnly = incrementOnly;
        pears.minValue = new() { available = min is not null, value = min ?? 0 };
        pears.maxValue = new() { available = max is not null, value = max ?? 0 };
        Load(Create("Orchard", 10));

        foreach (var change in (Action[])[Set, Add])
        {
            GameState.SetInt(Pears, before);
            change();
            Assert.Equal((after ?? before, after is null ? "" : $"orchard {after * 10}"), (pears.GetValue(), Reports));
        }

        void Set() => AchievementManager.SetAchievementProgress(Pears, value);
        void Add() => AchievementManager.AddToAchievementProgress(Pears, value - before);
    }

    [Theory]
    [InlineData(1, 8, 12)]          // 12.5 and 37.5 round to even
    [InlineData(3, 8, 38)]
    [InlineData(10, 8, 125)]
    [InlineData(5, 0, 0)]
    public void Progress_is_reported_in_whole_percent(int progress, int goal, int percentage)
    {
        string log = CaptureLog(() => Load(Create("Orchard", goal)));
        Assert.Equal(goal == 0, log.Contains("achievement_Orchard has no goal"));

        AchievementManager.SetAchievementProgress(Pears, progress);
        Assert.Equal($"orchard {percentage}", Reports);
    }

    [Fact]
    public void All_achievements_that_watch_a_counter_are_reported_in_load_order()
    {
        var impostor = new AchievementProgress { name = "progress_more", id = Pears, incrementOnly = true };
        Load(Create("Orchard", 10), Create("Basket", 4), impostor);
        AchievementManager.SetAchievementProgress(Pears, 2);
        AchievementManager.SetAchievementProgress(Pears, 1);            // which only the second counter would refuse
        AchievementManager.SetAchievementProgress("plums", 9);
        Assert.Equal("orchard 20, basket 50, orchard 10, basket 25", Reports);

        string log = CaptureLog(AchievementManager.PingAllProgressAchievements);
        Assert.Equal("orchard 10, basket 25", Reports);
        Assert.DoesNotContain("progress reported", log);                // as there is nothing new
    }

    [Fact]
    public void Only_an_achievement_that_the_service_knows_is_unlocked_and_only_for_a_player_who_is_signed_in()
    {
        Load();
        foreach (string key in (string[])["Orchard", " orchard "]) AchievementManager.UnlockAchievement(key);
        Assert.Equal("orchard unlocked, orchard unlocked", Reports);

        foreach (string key in (string[])["", "  ", "Plum", "Reserved"])
        {
            string log = CaptureLog(() => AchievementManager.UnlockAchievement(key));
            Assert.Contains($"Achievement not mapped: {key}", log);
        }

        service.IsSignedIn = false;
        Assert.Equal("", CaptureLog(static () => AchievementManager.UnlockAchievement("Orchard")));
        Assert.Equal("", Reports);
    }

    [Fact]
    public void A_counter_follows_a_value_until_the_effect_is_stopped()
    {
        Load(Create("Orchard", 10));
        GameState.SetInt("Plums", 3);
        var effect = new SyncAchievementProgressEffect { id = Pears, value = new GameStateInt { key = "Plums" } };
        effect.Start(carrier);
        Assert.Equal("orchard 30", Reports);

        GameState.SetInt("Plums", 5);
        Play(0.02f);
        Assert.Equal("orchard 50", Reports);

        effect.Stop(carrier);
        GameState.SetInt("Plums", 7);
        Play(0.02f);
        Assert.Equal(("", 5), (Reports, pears.GetValue()));
    }

    [Fact]
    public void Effects_change_counters_unlock_achievements_and_name_activities()
    {
        Load(Create("Orchard", 10));
        var activities = new ActivityHandler();
        new SetAchievementProgressEffect { id = Pears, value = 4 }.Start(carrier);
        new AddToAchievementProgressEffect { id = Pears, value = 2 }.Start(carrier);
        new UnlockAchievementEffect { id = "Orchard" }.Start(carrier);
        Assert.Equal("orchard 40, orchard 60, orchard unlocked", Reports);

        new StartActivity { id = "Picking" }.Start(carrier);            // which the usual back end ignores
        AchievementManager.Instance = activities;
        string log = CaptureLog(() =>
        {
            foreach (string id in (string[])["", "Picking"])
            {
                new StartActivity { id = id }.Start(carrier);
                new StopActivity { id = id, isCompleted = true }.Start(carrier);
            }
        });
        Assert.Equal(["Picking begins", "Picking ends: True"], activities.Calls);
        Assert.Equal(2, log.Split('\n').Length);
    }

    Achievement Create(string id, int goal) => new()
    {
        name = $"achievement_{id}", id = id, badge = "wren", comparer = new() { progress = pears, compareValue = goal },
    };

    void Load(params Asset[] assets)
    {
        var identifiers = new AchievementIdentifiers
        {
            name = "achievementIdentifiers",
            identifiers = new() { ["ORCHARD"] = "orchard", ["BASKET"] = "basket", ["RESERVED"] = "NotImplemented" },
        };
        CMSManager.BuildCMSTree([pears, identifiers, .. assets]);
        AchievementManager.Setup().Wait();
        AchievementManager.Setup().Wait();          // the second call does nothing
    }

    sealed class ActivityHandler : AchievementManagerImplBase, IActivityHandler
    {
        public List<string> Calls { get; } = [];
        public void StartActivity(string id) => Calls.Add($"{id} begins");
        public void EndActivity(string id, bool completed) => Calls.Add($"{id} ends: {completed}");
        public override void AddToAchievementProgress(string id, int amount) { }
        public override void SetAchievementProgress(string id, int amount) { }
        public override void UnlockAchievement(string id) { }
    }
}
