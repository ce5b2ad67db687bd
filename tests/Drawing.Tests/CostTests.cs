/*
 * Measures what a frame costs, in draw calls and in allocated memory, in the hidden window that
 * DrawingTest provides. CallsOfFrame steps one frame and then reads Gpu.DrawCalls, so a test
 * counts before and after a change and compares the two.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class CostTests : DrawingTest
{
    [Fact]
    public void Six_hundred_equal_things_are_drawn_at_once()
    {
        int before = CallsOfFrame();
        var books = new InstancedRenderer { Mesh = new(Wall()), CastsShadow = false };
        // The centres run from x = 0 to exactly 1 and each wall is 0.8 wide, so the first ends at
        // 0.4 and the last at 1.4. The colour at 1.3 therefore needs the later ones to stand at
        // their own places.
        books.SetInstances([.. Enumerable.Range(0, 600).Select(i => new MeshInstance(Matrix4x4.CreateScale(0.8f) * Matrix4x4.CreateTranslation(i / 599f, 0, 0), default))]);
        World.Add(new SceneObject { Components = [books] });
        Assert.Equal(before + 1, CallsOfFrame());
        Assert.True(ColourAt(1.3f, 0).R > 0.5f);     // the last one is where it belongs
    }

    [Fact]
    public void Scenery_that_was_combined_looks_the_same()
    {
        var root = World.Add(new SceneObject { LocalPosition = new(0.5f, 0, 0) });
        // The x scale alternates between -1 and 1, so half of the walls are mirrored, which
        // reverses the winding of their triangles.
        for (int i = 0; i < 20; i++)
            root.Add(new SceneObject { LocalPosition = new(-2, 0, i / 10f), LocalScale = new(i % 2 * 2 - 1, 1, 1), Components = [new MeshRenderer { Mesh = new(Wall()) }] });
        var (calls, colour) = (CallsOfFrame(), ColourAt(-1.5f, 0));
        StaticBatcher.Combine(root);
        Assert.True(CallsOfFrame() < calls - 30);       // one for the world, one for the shadow map
        Assert.Equal(colour.R, ColourAt(-1.5f, 0).R, 0.05f);
    }

    [Theory]
    [InlineData("high")]
    [InlineData("low")]
    public void A_frame_in_which_nothing_changes_allocates_nothing(string quality)
    {
        Screen.Quality = quality == "low" ? RenderQuality.Low : RenderQuality.High;
        var figure = new SkinnedRenderer { Mesh = new(Wall()), Bones = [Matrix4x4.Identity] };
        World.Add(new SceneObject { Components = [figure, new LampGroup([new(default, 2, 0, default, 1, 1)]), new BlobShadowGroup([new(default, Vector2.One, 0)]) { IsDynamic = true }] });
        World.Add(new SceneObject { Components = [new SpriteRenderer(), new MeshRenderer { Mesh = new(Wall()) }] });
        // The lambda is static and captures nothing, so it adds no allocation of its own.
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 50));
    }

    static int CallsOfFrame()
    {
        Frame.Step(0.02f);
        return Gpu.DrawCalls;
    }
}
