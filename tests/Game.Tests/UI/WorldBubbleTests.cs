using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the pooled UI bubbles that stick to points of the world.</summary>
public sealed class WorldBubbleTests : GameTest
{
    const LocalDialogBubbleType Type = LocalDialogBubbleType.ArrowText;

    readonly SceneObject camera;
    readonly Canvas canvas;

    public WorldBubbleTests()
    {
        camera = World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        canvas = World.Add(new Canvas());
    }

    [Fact]
    public void A_bubble_follows_its_object_and_is_reused_once_the_object_is_gone()
    {
        Assert.Null(LocalBubblePool.Get(At(new(0, 0, 5)), Type));
        AddPool();
        var head = World.Add(new SceneObject { LocalPosition = new(0, 0, 5) });
        var bubble = LocalBubblePool.Get(new TransformViewportPositionProvider { transform = head }, Type)!;
        Assert.Equal(Vector3.Zero, bubble.LocalPosition);

        head.Position = new(1, -1, 5);
        Play(0.01f);
        Assert.True(bubble.LocalPosition is { X: > 50, Y: < -50 }, $"the bubble is at {bubble.LocalPosition}");

        head.Destroy();
        Play(0.01f);
        Assert.False(bubble.Active);
        Assert.Same(bubble, LocalBubblePool.Get(At(new(0, 0, 5)), Type));
    }

    [Fact]
    public void A_sorting_pool_draws_nearer_bubbles_over_further_ones()
    {
        var pool = AddPool(sortByDistance: true);
        var bubbles = Array.ConvertAll([5, 2, 9], depth => LocalBubblePool.Get(At(new(0, 0, depth)), Type)!);
        Assert.Equal([bubbles[2], bubbles[0], bubbles[1]], pool.Children);
    }

    [Fact]
    public void An_arrows_label_runs_away_from_the_arrow_and_hides_behind_the_camera()
    {
        var pool = AddPool();
        var arrow = World.Add(new SceneObject { LocalPosition = new(0, 0, 5) });
        var tip = arrow.Add(new SceneObject { LocalPosition = new(1, 0, 0) });
        arrow.Name = "arrow";
        WrittenComponents.Attach<LocationArrowTextAnchor>(tip, """ "arrow": "arrow", "text": "Monday" """);
        Play(0.02f);
        Assert.Equal(0, Assert.Single(pool.ActiveDisplays).Pivot.X);
        Assert.Equal("Monday", pool.GetInChildren<Label>()!.ShownText);

        arrow.LocalAngles = new(0, 180, 0);
        Play(0.02f);
        Assert.Equal(1, Assert.Single(pool.ActiveDisplays).Pivot.X);

        camera.LocalAngles = new(0, 180, 0);
        Play(0.02f);
        Assert.Empty(pool.ActiveDisplays);
    }

    [Fact]
    public void A_follower_waits_for_its_named_point_and_moves_on_to_a_new_one()
    {
        var marker = canvas.Add(new UIObject());
        WrittenComponents.Attach<WorldPositionFollowerUI>(marker, """ "WorldPositionName": "Door" """);
        Play(0.01f);

        foreach (int side in (int[])[1, -1])
        {
            var door = new SceneObject("Door") { LocalPosition = new(side, 0, 5) };
            WrittenComponents.Attach<WorldPositionProvider>(World.Add(door));
            Play(0.01f);
            Assert.Equal(side, Math.Sign(marker.LocalPosition.X));
            door.Destroy();
        }
    }

    [Fact]
    public void A_follower_of_another_element_needs_no_name()
    {
        canvas.Add(new UIObject("Back") { Offset = new(200, 0) });
        var marker = canvas.Add(new UIObject());
        WrittenComponents.Attach<WorldPositionFollowerUI>(
            marker, """ "PositionProvider": { "kind": "RectTransformViewportPositionProvider", "element": "Back" } """);
        Play(0.01f);
        Assert.Equal(200, marker.LocalPosition.X, 0.1f);
        Assert.Contains(
            "nothing to follow", CaptureLog(() => WrittenComponents.Attach<WorldPositionFollowerUI>(marker)));
    }

    static TransformViewportPositionProvider At(Vector3 position) =>
        new() { transform = World.Add(new SceneObject { LocalPosition = position }) };

    LocalBubblePool AddPool(bool sortByDistance = false) => canvas.Add(
        new LocalBubblePool(Type, static () => new LocationArrowDisplay())
        {
            sortByDistance = sortByDistance,
        });
}
