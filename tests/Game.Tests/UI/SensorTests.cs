using Engine;
using Xunit;

namespace Game.Tests;

public class SensorTests : GameTest
{
    readonly List<string> told = [];
    readonly UIObject thing = new() { Size = new(100, 100), IsHitTarget = true };

    public SensorTests() => World.Add(new Canvas { Children = [thing] });

    [Theory]
    [InlineData(true, 0, "selected, clicked, left")]
    [InlineData(false, 0, "left")]
    [InlineData(true, 3, "left")]
    public void A_thing_is_chosen_unless_it_is_locked_or_the_view_is_dragged(bool interactable, float drag, string expected)
    {
        thing.Add(new SelectableObject { interactable = interactable, onSelect = Tell("selected"), onClick = Tell("clicked"), onDeselect = Tell("left") });
        Point(isOnThing: true);
        ViewDraggingInteractionManager.BeginDrag();
        ViewDraggingInteractionManager.Drag(drag);
        PointerEvents.Select(thing);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        Play(0.01f);
        PointerEvents.Select(null);
        Assert.Equal(expected, string.Join(", ", told));
    }

    [Fact]
    public void Holding_begins_anew_each_time_and_counts_once()
    {
        thing.Add(new HoldHandler { requiredHoldTime = 1, onHeld = Tell("held") });
        PointerEvents.Select(thing);
        Clock.Scale = 0;
        foreach (bool isOnThing in (bool[])[true, false, true]) Point(isOnThing, seconds: 0.9f);
        Assert.Empty(told);
        Play(3);
        Assert.Equal(["held"], told);
        Assert.Null(PointerEvents.Selected);
    }

    [Fact]
    public void Every_way_onto_the_screen_and_off_it_is_told_once()
    {
        thing.Add(new NavigatableElement());
        thing.Add(new VisibilityChecker { onBecameVisible = Tell("seen"), onBecameInvisible = Tell("gone"), onLeftOfScreen = Tell("left"), onRightOfScreen = Tell("right") });
        foreach (float x in (float[])[0, 980, 1100, -1100, -980, -1100])
        {
            thing.Offset = new(x, 0);
            Play(0.05f);
        }
        Assert.Equal("seen, gone, right, left, seen, gone, left", string.Join(", ", told));
    }

    Action Tell(string what) => () => told.Add(what);

    static void Point(bool isOnThing, float seconds = 0.02f)
    {
        SimulatedInput.MoveMouseTo(isOnThing ? Screen.Size / 2 : default);
        Play(seconds);
    }
}
