using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how long the words over a speaker's head stay, and how long the dialogue waits for them.</summary>
public sealed class LocalDialogViewTests : GameTest
{
    readonly LocalBubblePool pool;
    readonly LocalDialogView view;
    double? finishedAfter, hiddenAfter;

    public LocalDialogViewTests()
    {
        World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        pool = World.Add(new Canvas()).Add(new LocalBubblePool(LocalDialogBubbleType.Dialog, static () => new Words()));
        var bubble = new LocalDialogBubble();
        var head = new SetToBonePositionOnEnable();
        view = new(bubble, head) { characterName = "Ada", listenToMainDialog = true };
        World.Add(new SceneObject { LocalPosition = new(0, 0, 5), Components = [head, bubble, view] });
        Play(0.1f);
    }

    [Theory]
    [InlineData(40, "", 3, 3)]
    [InlineData(100, "", 5, 5)]
    [InlineData(40, "advance_2.5", 2.5, 2.5)]
    [InlineData(40, "disappear_2", 3, 5)]
    [InlineData(40, "advance_3 disappear_-1", 3, 2)]
    public void Length_and_tags_decide_how_long_a_line_stays(int length, string tags, double finished, double hidden)
    {
        Say(new string('a', length), ["local", .. tags.Split(' ')]);
        Assert.Single(pool.ActiveDisplays);

        for (double time = 0; time < 6; time += 0.05)
        {
            Play(0.05f);
            if (pool.ActiveDisplays.Count == 0) hiddenAfter ??= time;
        }

        Assert.Equal(finished, finishedAfter!.Value, 0.15);
        Assert.Equal(hidden, hiddenAfter!.Value, 0.15);
    }

    [Fact]
    public void A_line_for_the_dialogue_box_is_not_shown_over_the_head()
    {
        Say("Good morning.", []);
        Assert.NotNull(finishedAfter);
        Assert.Empty(pool.ActiveDisplays);
    }

    [Fact]
    public void A_speaker_who_vanishes_does_not_hold_the_dialogue_up()
    {
        Say("I shall be back in", ["local"]);
        Assert.Null(finishedAfter);

        CaptureLog(() => view.Object.Active = false);
        Assert.NotNull(finishedAfter);
        Assert.Empty(pool.ActiveDisplays);
    }

    /// <summary>Has the view show a line, and dismisses it when it is finished, as a dialogue runner does.</summary>
    void Say(string text, string[] tags)
    {
        double start = Clock.Time;
        view.RunLine(new("line:1", $"Ada: {text}", [], tags), () =>
        {
            finishedAfter = Clock.Time - start;
            view.DismissLine(static () => { });
        });
    }

    sealed class Words : LocalBubbleDisplay;
}
