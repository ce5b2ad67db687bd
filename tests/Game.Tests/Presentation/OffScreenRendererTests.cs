/*
 * Creates off-screen renderers and checks their positions in the world, how they divide the frames
 * between them, and when they stop. RenderedImages is the main measure: it is compared before and
 * after a stretch of simulated time. The last test goes through OffscreenRendererTester, which
 * owns one renderer and keeps the texture of a RawImage in step with it.
 */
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
        // Set-ups stand 50 apart. Destroying the middle one frees -900, which the next takes
        // before a new place is opened at -800.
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
        // Sixty frames make one second, in which two renderers at 30 per second need 60 images.
        // That fits a limit of one image per frame if they alternate.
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
        // The count is one after a whole second of pause, where 20 images per second would
        // otherwise have been due.
        Assert.Equal(1, renderer.RenderedImages);

        Clock.Scale = 1;
        // Setting a frame rate after a stop must not start the renderer again.
        renderer.Stop().SetFrameRate(30);
        Play(1);
        Assert.Equal(1, renderer.RenderedImages);
        Assert.Equal(0, OffScreenRenderer.GetRendersPerFrame());
    }

    [Fact]
    public void A_developer_can_show_pause_resize_and_remove_a_live_object()
    {
        var image = new RawImage { Size = new(100, 60) };
        var tester = new OffscreenRendererTester
        {
            template = CreateTemplate, renderedObject = static () => new("wren"), target = image,
        };
        World.Add(new Canvas { Children = [image], Components = [tester] });

        tester.SetRenderer();
        tester.SetRenderer();                   // replaces the first one
        var renderer = Assert.Single(World.GetAll<OffScreenRenderer>());
        Assert.Same(renderer.GetTexture(), image.Target);
        Play(1);
        Assert.InRange(renderer.RenderedImages, 15, 21);

        tester.StopRenderer();
        int rendered = renderer.RenderedImages;
        Play(1);
        Assert.Equal(rendered, renderer.RenderedImages);

        int width = image.Target!.Width;
        image.Size = new(200, 60);
        tester.UpdateResolution();
        // A new size brings a new texture, which has to reach the image too.
        Assert.Same(renderer.GetTexture(), image.Target);
        // Twice the image width gives twice the texture width; the margin of one texel allows for
        // rounding.
        Assert.InRange(image.Target.Width, 2 * width - 1, 2 * width + 1);

        tester.DisposeRenderer();
        Assert.Null(image.Target);
        Assert.Empty(World.GetAll<OffScreenRenderer>());
    }

    static OffScreenRenderer Create() =>
        OffScreenRenderer.RenderObjectOffScreen(new("wren"), new Vector2(64), CreateTemplate());

    /// <summary>
    /// The template supplies the camera that the object is rendered with.
    /// </summary>
    static SceneObject CreateTemplate() =>
        new() { Children = [new SceneObject("camera") { Components = [new Camera()] }] };
}
