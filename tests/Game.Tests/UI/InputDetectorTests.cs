using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that turn sequences of buttons, and swipes, into callbacks.</summary>
public class InputDetectorTests : GameTest
{
    static readonly Vector2 start = new(500, 500);

    int detections;

    public InputDetectorTests()
    {
        CMSManager.BuildCMSTree().Wait();
        InputPlayer.Load("content/input/actions.json");
    }

    [Theory]
    [InlineData("Enter Enter Backspace", 1)]
    [InlineData("Enter Enter Backspace Enter Enter Backspace", 2)]
    [InlineData("Enter Enter Enter Backspace", 0)]
    [InlineData("Enter Enter C Backspace", 0)]
    public void A_sequence_counts_only_without_any_other_button(string keys, int expected)
    {
        WrittenComponents.Attach<InputSequenceDetector>(
            World.Add(new SceneObject()), """ "sequence": ["Confirm", "Confirm", "Back"] """)
            .onSequenceFinished = () => detections++;
        foreach (var key in keys.Split(' ').Select(Enum.Parse<Key>))
        {
            SimulatedInput.Press(key);
            Play(0.02f);
            SimulatedInput.Release(key);
            Play(0.02f);
        }
        Assert.Equal(expected, detections);
    }

    [Theory]
    [InlineData(100, 0, "right")]
    [InlineData(-150, 20, "left")]
    [InlineData(80, 90, "up")]
    [InlineData(0, -100, "down")]
    [InlineData(99, 0, "")]
    public void A_swipe_is_reported_in_its_main_direction_if_it_is_long_enough(float x, float y, string expected)
    {
        string swipe = "";
        ControllerManager.SetController(RealControllerType.Touch);
        var detector = WrittenComponents.Attach<SwipeDetector>(World.Add(new SceneObject()));
        (detector.onSwipeRight, detector.onSwipeLeft) = (() => swipe += "right", () => swipe += "left");
        (detector.onSwipeUp, detector.onSwipeDown) = (() => swipe += "up", () => swipe += "down");
        SimulatedInput.Touch(0, start, TouchPhase.Began);
        Play(0.05f);
        SimulatedInput.Touch(0, start + new Vector2(x, y), TouchPhase.Ended);
        Play(0.05f);
        Assert.Equal(expected, swipe);
    }

    [Fact]
    public void Two_fingers_that_are_lifted_one_after_the_other_do_not_swipe()
    {
        int swipes = 0;
        ControllerManager.SetController(RealControllerType.Touch);
        World.Add(new SceneObject { Components = [new SwipeDetector { onSwipeRight = () => swipes++ }] });
        foreach (var phase in (TouchPhase[])[TouchPhase.Began, TouchPhase.Ended])
        {
            for (int finger = 0; finger < 2; finger++)
            {
                SimulatedInput.Touch(finger, start + new Vector2(300 * finger, 0), phase);
                Play(0.05f);
            }
        }
        Assert.Equal(0, swipes);
    }
}
