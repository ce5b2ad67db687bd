using System.Collections;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the cutscenes that dialogues play.</summary>
public sealed class TimelineTests : GameTest
{
    readonly TimelineDirector director = new();
    readonly ScriptableEvent bell = new() { name = "event_Bell" };
    readonly Timeline timeline;
    int rings;

    public TimelineTests()
    {
        World.Add(new SceneObject { Components = [director, new TimeLineManager { timelineTracks = [director] }] });
        bell.AddListener(() => rings++);
        timeline = new()
        {
            name = "timeline_Bell",
            clips = [new EventPlayableAsset { eventToTrigger = bell, start = 0.5f }],
        };
        Play(0.02f);
        CMSManager.BuildCMSTree([bell, timeline]);
    }

    [Fact]
    public void A_clip_plays_again_each_time_the_timeline_reaches_it()
    {
        var button = World.Add(new SceneObject { Active = false });
        WrittenComponents.Attach<CutsceneCommandTester>(button);
        WrittenComponents.Attach<EnableDisableListener>(
            button, """ "onEnable": "CutsceneCommandTester.PlayTimeline timeline_Bell" """);
        for (int round = 0; round < 2; round++)
        {
            button.Active = false;
            button.Active = true;
            Play(0.6f);
        }
        Assert.Equal(2, rings);
    }

    [Theory]
    [InlineData("timeline_Bell", 0, 1, "")]
    [InlineData("timeline_Bell", 2, 1, "Track index 2 exceeds track count!")]
    [InlineData("timeline_Missing", 0, 0, "")]
    public void A_dialogue_waits_for_the_length_of_a_timeline_even_if_no_layer_plays_it(
        string name, int layer, float seconds, string warning)
    {
        Coroutine wait = null!;
        string log = CaptureLog(() => wait = director.StartCoroutine(Play(name, layer)));
        Assert.Equal(warning, log);

        Play(seconds - 0.1f);
        Assert.Equal(seconds == 0, wait.IsDone);
        Play(0.2f);
        Assert.True(wait.IsDone);
    }

    static IEnumerator Play(string name, int layer) => CutsceneDialogueCommands.PlayTimelineAwaited(name, layer);
}
