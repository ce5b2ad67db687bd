using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how off-screen renderers share the frames. Without a window they draw nothing.</summary>
public class OffScreenRendererTests : GameTest
{
    const float FrameSeconds = 1 / 60f;

    [Fact]
    public void Set_ups_stand_apart_and_leave_their_places_to_the_next()
    {
        var renderers = Enumerable.Range(0, 3).Select(static _ => Create()).ToList();
        Assert.Equal([-950, -900, -850], renderers.Select(static renderer => renderer.Object.Position.X));

        renderers[1].Object.Destroy();
        Assert.Equal([-900, -800], [Create().Object.Position.X, Create().Object.Position.X]);
    }

    [Fact]
    public void Two_renderers_at_half_the_frame_rate_take_turns()
    {
        var first = Create().Play(30);
        var second = Create().Play(30);
        var rendersPerFrame = new List<int>();
        for (int frame = 0; frame < 60; frame++)
        {
            int before = first.RenderedImages + second.RenderedImages;
            Frame.Step(FrameSeconds);
            rendersPerFrame.Add(first.RenderedImages + second.RenderedImages - before);
        }

        Assert.InRange(rendersPerFrame.Max(), 1, 1);
        Assert.InRange(first.RenderedImages, 28, 32);
        Assert.InRange(second.RenderedImages, 28, 32);
    }

    [Fact]
    public void A_renderer_stands_still_in_a_pause_and_after_a_stop()
    {
        var renderer = Create().Play(20);
        Clock.Scale = 0;
        Play(1);
        Assert.Equal(1, renderer.RenderedImages);

        Clock.Scale = 1;
        renderer.Stop().SetFrameRate(30);
        Play(1);
        Assert.Equal(1, renderer.RenderedImages);
        Assert.Equal(0, OffScreenRenderer.GetRendersPerFrame());
    }

    static OffScreenRenderer Create() => OffScreenRenderer.RenderObjectOffScreen(
        new SceneObject("wren"),
        new Vector2(64),
        new SceneObject { Children = [new SceneObject("camera") { Components = [new Camera()] }] });
}
