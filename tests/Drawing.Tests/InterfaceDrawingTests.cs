/*
 * Draws interface elements into the hidden window and checks single pixels of it. Each test adds
 * elements to the shared canvas, or to a canvas in the world, and then calls Seen, which steps a
 * frame before it reads, so a change shows in the next call. DrawingTest clears the world after
 * each test.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class InterfaceDrawingTests : DrawingTest
{
    static readonly Colour red = new(1, 0, 0), green = new(0, 1, 0);

    /// <summary>
    /// The reference size equals the window's, so one unit is one pixel. Field initialisers run
    /// before the base constructor, so the canvas is in the world before the camera is.
    /// </summary>
    readonly Canvas canvas = World.Add(new Canvas { ReferenceResolution = new(320, 180) });

    [Fact]
    public void Elements_cover_fade_and_clip_each_other()
    {
        var window = canvas.Add(new SolidRectangle
        {
            Colour = red, Size = new(100, 100), ClipsChildren = true,
            Children = [new SolidRectangle { Colour = green, Size = new(100, 100), Offset = new(50, 0) }],
        });
        // The window spans x from -50 to 50 and its child from 0 to 100. At 75 there is only the
        // child, which is clipped away.
        Assert.Equal((red, green, Colour.Black), (Seen(-25, 0), Seen(25, 0), Seen(75, 0)));
        window.Alpha = 0.5f;
        Assert.Equal(0.5f, Seen(-25, 0).R, 0.01f);
        window.Children[0].LocalScale = new(0.1f);      // turning and scaling show as well
        Assert.Equal(0, Seen(25, 0).G);
    }

    [Fact]
    public void A_dial_fills_clockwise_from_the_top()
    {
        // A quarter, clockwise from the top, is the upper right one, where x and y are both
        // positive.
        canvas.Add(new Image("disc") { Size = new(100, 100), FillAmount = 0.25f, FillDirection = FillDirection.Clockwise });
        Assert.NotEqual(Colour.Black, Seen(30, 30));
        Assert.Equal((Colour.Black, Colour.Black, Colour.Black), (Seen(30, -30), Seen(-30, -30), Seen(-30, 30)));
    }

    [Fact]
    public void A_canvas_in_the_world_is_seen_and_pointed_at_through_the_camera()
    {
        // 18 metres fill 180 pixels, which makes ten pixels a metre. This camera has no target and
        // so draws into the window, unlike the one of the base class.
        World.Add(new SceneObject { LocalPosition = new(0, 0, -10), Components = [new Camera { OrthographicHalfHeight = 9, Background = Colour.Black }] });
        var bubble = World.Add(new WorldCanvas
        {
            Size = new(40, 20), LocalScale = new(0.1f), LocalPosition = new(8, 4, 0),       // 4 by 2 metres; ten pixels a metre
            Children = [new SolidRectangle { Colour = green, Anchor = Anchors.Fill, IsHitTarget = true }],
        });
        // The bubble covers 60 to 100 by 30 to 50, so the last point lies five units above it.
        Assert.Equal((green, green, Colour.Black), (Seen(80, 40), Seen(65, 35), Seen(80, 55)));
        var hits = new List<SceneObject>();
        HitTest.Find(canvas.CanvasToScreen(new(95, 45)), hits);
        Assert.Same(bubble.Children[0], Assert.Single(hits));
        Assert.Equal(canvas.CanvasToScreen(new(100, 50)), bubble.CanvasToScreen(new(20, 10)), (a, b) => Vector2.Distance(a, b) < 0.1f);
    }

    [Fact]
    public void Any_number_of_large_pictures_can_be_seen_at_once()
    {
        // The widths run from 1100 to 1114, so no two pictures have the same size. The bands are 8
        // high and 10 apart, and do not overlap.
        for (int i = 0; i < 15; i++) canvas.Add(Band(1100 + i, y: 10 * i - 70));
        Assert.All(Enumerable.Range(0, 15), i => Assert.NotEqual(Colour.Black, Seen(0, 10 * i - 70)));
    }

    [Fact]
    public void A_large_picture_may_be_shown_while_it_is_being_prepared()
    {
        // Install replaces the current synchronisation context, so the old one is kept and put
        // back once the preloading is done.
        var outer = SynchronizationContext.Current;
        MainThread.Install();
        var band = canvas.Add(Band(1200));
        canvas.Add(Band(1300, y: 20));                  // comes first, and takes a frame
        var preparing = PicturePreloader.Preload(canvas);
        while (!preparing.IsCompleted) Frame.Step(0.02f);
        SynchronizationContext.SetSynchronizationContext(outer);
        for (int i = 0; i < 30; i++)                    // until it has long been forgotten
        {
            // The width grows in every frame, from 1202 to 1260, so the band keeps asking for a
            // size other than the prepared 1200, and must not vanish meanwhile.
            band.Width += 2;
            Assert.NotEqual(Colour.Black, Seen(0, 0));
        }
    }

    static Image Band(int width, int y = 0) => new("disc") { Size = new(width, 8), Offset = new(0, y), Fit = Fit.Stretch };

    /// <summary>In units from the middle of the screen.</summary>
    Colour Seen(float x, float y)
    {
        Frame.Step(0.02f);
        var pixel = canvas.CanvasToScreen(new(x, y));
        return RenderTarget.Window.ReadPixel((int)pixel.X, (int)pixel.Y);
    }
}
