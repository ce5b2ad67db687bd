using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that turn selection, hovering and visibility into callbacks.</summary>
public class SensorTests : GameTest
{
    readonly List<string> log = [];
    readonly UIObject target = new() { Size = new(100, 100), IsHitTarget = true };

    public SensorTests() => World.Add(new Canvas { Children = [target] });

    [Theory]
    [InlineData(true, 0, "selected, clicked, left")]
    [InlineData(false, 0, "left")]
    [InlineData(true, 3, "left")]
    public void An_object_reports_selects_and_clicks_unless_it_is_locked_or_the_view_is_dragged(
        bool interactable, float drag, string expected)
    {
        var sensor = WrittenComponents.Attach<SelectableObject>(
            target, $""" "interactable": {(interactable ? "true" : "false")} """);
        (sensor.onSelect, sensor.onClick, sensor.onDeselect) = (Record("selected"), Record("clicked"), Record("left"));
        MoveMouse(isOnTarget: true);
        ViewDraggingInteractionManager.BeginDrag();
        ViewDraggingInteractionManager.Drag(drag);
        PointerEvents.Select(target);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        Play(0.01f);
        PointerEvents.Select(null);
        Assert.Equal(expected, string.Join(", ", log));
    }

    [Fact]
    public void A_click_on_a_link_opens_its_address_but_never_a_program()
    {
        WrittenComponents.Attach<UrlPromptButton>(target, """ "url": "file:///usr/bin/true" """);
        MoveMouse(isOnTarget: true);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        Assert.Contains("not a web address: file:///usr/bin/true", CaptureLog(static () => Play(0.01f)));
    }

    [Fact]
    public void A_hold_restarts_with_each_hover_and_fires_once()
    {
        WrittenComponents.Attach<HoldHandler>(target, """ "requiredHoldTime": 1 """).onHeld = Record("held");
        PointerEvents.Select(target);
        Clock.Scale = 0;
        foreach (bool isOnTarget in (bool[])[true, false, true]) MoveMouse(isOnTarget, seconds: 0.9f);
        Assert.Empty(log);
        Play(3);
        Assert.Equal(["held"], log);
        Assert.Null(PointerEvents.Selected);
    }

    [Fact]
    public void Entering_and_leaving_the_screen_are_each_reported_once()
    {
        target.Add(new NavigatableElement());
        var checker = WrittenComponents.Attach<VisibilityChecker>(target);
        (checker.onBecameVisible, checker.onBecameInvisible) = (Record("seen"), Record("gone"));
        (checker.onLeftOfScreen, checker.onRightOfScreen) = (Record("left"), Record("right"));
        foreach (float x in (float[])[0, 980, 1100, -1100, -980, -1100])
        {
            target.Offset = new(x, 0);
            Play(0.05f);
        }
        Assert.Equal("seen, gone, right, left, seen, gone, left", string.Join(", ", log));
    }

    [Fact]
    public void A_thing_of_a_scene_reports_when_the_camera_sees_it()
    {
        var camera = World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        var gull = World.Add(new SceneObject { LocalPosition = new(0, 0, 10) });
        var checker = WrittenComponents.Attach<VisibilityChecker>(gull);
        (checker.onBecameVisible, checker.onBecameInvisible) = (Record("seen"), Record("gone"));
        (checker.onLeftOfScreen, checker.onRightOfScreen) = (Record("left"), Record("right"));
        foreach (float turn in (float[])[0, 90, 180, 270, 0])
        {
            camera.LocalAngles = new(0, turn, 0);
            Play(0.05f);
        }
        Assert.Equal("seen, gone, left, right, seen", string.Join(", ", log));
    }

    Action Record(string entry) => () => log.Add(entry);

    static void MoveMouse(bool isOnTarget, float seconds = 0.02f)
    {
        SimulatedInput.MoveMouseTo(isOnTarget ? Screen.Size / 2 : default);
        Play(seconds);
    }
}
