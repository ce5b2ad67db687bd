using Engine;
using Xunit;

namespace Game.Tests;

public class ToggleTests : GameTest
{
    [Theory]
    [InlineData(CombinationType.And, true, false, false)]
    [InlineData(CombinationType.Or, true, false, true)]
    [InlineData(CombinationType.None, true, false, false)]
    [InlineData(CombinationType.None, false, false, true)]
    public void Several_toggles_make_one_answer(CombinationType combination, bool first, bool second, bool expected)
    {
        ScriptableToggle journal = new(), map = new();
        bool? heard = null;
        var follower = new SceneObject { Active = false, Components = [new ToggleListener(journal, map) { Combination = combination, OnChanged = state => heard = state }] };
        World.Add(follower);
        journal.SetState(first);
        map.SetState(second);
        Assert.Equal(expected, heard);
        follower.Destroy();
        heard = null;
        map.ToggleState();
        Assert.Null(heard);
    }

    [Fact]
    public void A_panel_fades_with_its_toggle_and_comes_back()
    {
        var menu = new ScriptableToggle();
        var panel = new UIObject { Components = [new ToggledPanel(menu)] };
        World.Add(new Canvas { Children = [panel] });
        Wait();
        Assert.False(panel.Active);
        menu.SetState(true);
        Assert.True(panel.Active && panel.Alpha < 1);
        Wait();
        Assert.Equal(1, panel.Alpha);
        menu.SetState(false);
        Assert.True(panel.Active);
        Wait();
        Assert.False(panel.Active);

        static void Wait()
        {
            for (int i = 0; i < 12; i++) Frame.Step(0.01f);
        }
    }

    [Theory]
    [InlineData(0.4f, 0, false)]
    [InlineData(3, 0, true)]
    [InlineData(3, 0.2f, false)]
    public void A_real_drag_of_the_view_counts_until_it_has_ended(float distance, float secondsAgo, bool isDragging)
    {
        ViewDraggingInteractionManager.BeginDrag();
        ViewDraggingInteractionManager.Drag(distance);
        Frame.Step(secondsAgo);
        Assert.Equal(isDragging, ViewDraggingInteractionManager.IsDraggingView);
    }

    [Fact]
    public void The_floor_is_found_below_walkers()
    {
        World.Add(new SceneObject { Layer = 9, LocalPosition = new(0, -2, 0), Components = [new BoxCollider { Size = new(4, 1, 4) }] });
        var walker = World.Add(new SceneObject { LocalPosition = new(1, 0, 0) });
        Assert.True(FloorRaycaster.Raycast(walker, new(0, 0, 0.5f), out var floor));
        Assert.Equal(new(1, -1.5f, 0.5f), floor);
        Assert.False(FloorRaycaster.Raycast(walker, new(9, 0, 0), out _));
    }
}
