using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests in which order a scene plays the tutorial's steps, and what remains of one that is cut short.
/// </summary>
public sealed class TutorialStackTests : GameTest
{
    readonly ScriptableToggle phase = new() { name = "phase" };
    readonly List<ScriptableToggle> done = [];

    public TutorialStackTests() => phase.SetState(true);

    // A scene that is left would play on during the next test.
    public override void Dispose()
    {
        World.Clear();
        base.Dispose();
    }

    [Fact]
    public void Steps_play_by_priority_and_a_completed_one_never_returns()
    {
        Set(Step("low", priority: 1), Step("high", priority: 5), Step("part", priority: 9, isTopLevel: false));
        var scene = StartScene();
        Assert.Equal("high", GetActive());

        Complete("high");
        Assert.Equal("low", GetActive());
        Assert.True(GameState.IsTutorialShowing);

        Complete("low");
        Assert.Equal("", GetActive());
        Assert.False(GameState.IsTutorialShowing);

        scene.Destroy();
        SetUpAgain();
        StartScene();
        Assert.Equal("", GetActive());
    }

    [Fact]
    public void A_step_of_steps_plays_them_in_order_and_is_then_completed()
    {
        var (first, second) = (Step("first", isTopLevel: false), Step("second", priority: 7, isTopLevel: false));
        var whole = Step("whole", priority: 5);
        whole._completionBehavior = new CompletionBehaviorStack { subAssets = [first, second] };
        Set(whole, first, second);
        var scene = StartScene();
        Assert.Equal("whole first", GetActive());

        Complete("first");
        Assert.Equal("whole second", GetActive());

        scene.Destroy();
        Assert.Equal("", GetActive());
        StartScene();
        Assert.Equal("whole second", GetActive());

        Complete("second");
        Assert.Equal("", GetActive());
        Assert.True(whole.HasOccured(TutorialAsset.OC_Tutorial_Completed));
    }

    // The next scene may have no tutorial at all.
    [Fact]
    public void A_scene_that_is_left_during_a_step_leaves_nothing_behind()
    {
        Set(Step("open"));
        var scene = StartScene();
        scene.Destroy();
        Assert.False(GameState.IsTutorialShowing);
        Assert.Equal("", GetActive());
        Assert.False(CMSManager.Get<TutorialAsset>("open").HasOccured(TutorialAsset.OC_Tutorial_Completed));
    }

    [Fact]
    public void The_end_of_the_phase_is_announced_once_the_step_that_shows_is_completed()
    {
        int ends = 0;
        Set(Step("last"));
        StartScene(() => ends++);
        phase.SetState(false);
        Play(0.05f);
        Assert.Equal((0, "last"), (ends, GetActive()));

        Complete("last");
        Play(0.05f);
        Assert.Equal((1, false), (ends, GameState.IsTutorialShowing));
    }

    [Fact]
    public void Outside_the_phase_no_step_is_ever_played()
    {
        Set(Step("open"));
        phase.SetState(false);
        StartScene();
        phase.SetState(true);
        Play(0.05f);
        Assert.Equal("", GetActive());
        Assert.False(CMSManager.Get<TutorialAsset>("open").IsAvailable);
    }

    static void Set(params Asset[] steps)
    {
        CMSManager.BuildCMSTree(steps);
        CMSManager.SetupCMSAtoms().Wait();
    }

    /// <summary>Sets all steps up anew, as the start of a game with the same run does.</summary>
    static void SetUpAgain()
    {
        TutorialStack.DisposeTutorialAssets();
        CMSManager.SetupCMSAtoms().Wait();
    }

    static string GetActive() => string.Join(' ',
        from step in CMSManager.GetAtomsOfType<TutorialAsset>()
        where step.HasOccured(TutorialAsset.OC_While_Tutorial_Active)
        select step.name);

    SceneObject StartScene(Action? onComplete = null)
    {
        var stack = new TutorialStack { tutorialCondition = phase, onComplete = onComplete };
        var scene = new SceneObject("scene") { Components = [stack] };
        World.Add(scene);
        Play(0.05f);
        return scene;
    }

    TutorialAsset Step(string name, int priority = 1, bool isTopLevel = true)
    {
        var isDone = new ScriptableToggle { name = $"done_{name}" };
        done.Add(isDone);
        return new()
        {
            name = name, priority = priority, notManagedByParent = isTopLevel,
            _completionBehavior = new CompletionBehaviorCondition { completionCondition = isDone },
        };
    }

    void Complete(string step)
    {
        done.Find(toggle => toggle.name == $"done_{step}")!.SetState(true);
        Play(0.05f);
    }
}
