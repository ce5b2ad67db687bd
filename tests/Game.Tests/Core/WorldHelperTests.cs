using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests view dragging and the floor raycast.</summary>
public class WorldHelperTests : GameTest
{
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
        var slab = new BoxCollider { Size = new(4, 1, 4) };
        World.Add(new SceneObject { Layer = 9, LocalPosition = new(0, -2, 0), Components = [slab] });
        var walker = World.Add(new SceneObject { LocalPosition = new(1, 0, 0) });
        Assert.True(FloorRaycaster.Raycast(walker, new(0, 0, 0.5f), out var floor));
        Assert.Equal(new(1, -1.5f, 0.5f), floor);
        Assert.False(FloorRaycaster.Raycast(walker, new(9, 0, 0), out _));
    }
}
