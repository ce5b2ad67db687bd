using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class LocationStateTests : GameTest
{
    readonly List<string> played = [];
    readonly Host host = new();

    public LocationStateTests() => World.Add(new SceneObject { Components = [host] });

    [Fact]
    public void A_phase_plays_its_assets_by_priority_until_one_fills_it_and_none_twice_a_day()
    {
        CMSManager.BuildCMSTree(
        [
            Create("daily", priority: 1, justOnce: false, fillsState: true),
            Create("spare", priority: 1, justOnce: false, fillsState: true),
            Create("greeting", priority: 2, justOnce: false, fillsState: false),
            Create("welcome", priority: 3, justOnce: true, fillsState: false),
        ]);

        Assert.Equal(["welcome", "greeting", "daily"], PlayPhase());
        Assert.Equal(["spare"], PlayPhase());
        Assert.Empty(PlayPhase());

        Date.Today.AdvanceByOne();
        Assert.Equal(["greeting", "daily"], PlayPhase());
    }

    [Fact]
    public void An_asset_that_is_cut_short_does_not_apply_its_effect_or_stay_active()
    {
        var state = Create("slow", priority: 1, justOnce: false, fillsState: true);
        state.emoteMember = new TimedCompletionYielder { waitTime = 5 };
        CMSManager.BuildCMSTree([state]);

        Assert.Empty(PlayPhase());
        Assert.True(state.HasOccured(LocationState.OC_While_Active));

        host.StopCoroutines();
        Play(6);
        Assert.Empty(played);
        Assert.False(state.HasOccured(LocationState.OC_While_Active));
    }

    [Fact]
    public void An_asset_that_is_cut_short_can_be_played_again_and_triggers_nothing_a_second_time()
    {
        var state = Create("slow", priority: 1, justOnce: true, fillsState: true);
        state.emoteMember = new TimedCompletionYielder { waitTime = 5 };
        CMSManager.BuildCMSTree([state]);
        int beginnings = 0;
        OccurrenceManager.Instance.SubscribeOccurence(
            state.GetOccuredHash(LocationState.OC_Occured), () => beginnings++);

        PlayPhase();
        Assert.False(state.IsAvailable);

        host.StopCoroutines();
        Assert.True(state.IsAvailable);
        Assert.Equal(1, beginnings);
    }

    [Fact]
    public void An_effect_that_can_be_undone_leaves_nothing_behind()
    {
        var property = new BoostableProperty { name = "property_Crime", logOccurrence = true };
        var boost = new BoostProperty { property = property, value = 10 };
        CMSManager.BuildCMSTree([property, new LocationState { name = "boost", onCompleteEffect = boost }]);

        PlayPhase();
        Assert.True(property.HasOccured(BoostableProperty.OC_Boosted));
        Assert.False(property.IsBoosted);
    }

    LocationState Create(string name, int priority, bool justOnce, bool fillsState) => new()
    {
        name = name, priority = priority, justOnce = justOnce, fillsState = fillsState,
        onCompleteEffect = new Callback(() => played.Add(name)),
    };

    List<string> PlayPhase()
    {
        played.Clear();
        host.StartCoroutine(LocationState.GetOrAwait(LocationStateType.BeforeIntroPhase));
        Play(0.2f);
        return played;
    }

    sealed class Host : Component;

    sealed class Callback(Action action) : Effect
    {
        protected override void ApplyEffect(GameplayEffect gameplayEffect) => action();
    }
}
