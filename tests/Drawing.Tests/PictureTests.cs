/*
 * Checks whole pictures: that low quality, which paints in steps and reuses earlier work, ends up
 * with what a full drawing shows, and that shadows, smoothing, odd sizes and captures come out
 * right. Each test starts with one wall at the origin, changes the quality, camera or scene, steps
 * frames or calls Camera.Render, and reads pixels back. The camera shows 4 metres in 64 pixels, so
 * 16 pixels are a metre and pixel 32 is the middle.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

public class PictureTests : DrawingTest
{
    /// <summary>
    /// The initialiser runs before the base constructor, so the wall and its mesh exist before the
    /// context is made current and the camera is added.
    /// </summary>
    readonly SceneObject wall = World.Add(new SceneObject { Components = [new MeshRenderer { Mesh = new(Wall()) }] });

    [Fact]
    public void Low_quality_shows_the_same_and_leaves_no_trace_of_what_moved()
    {
        wall.LocalPosition = new(-1, 0, 0);
        var walker = World.Add(new SceneObject { Components = [new MeshRenderer { Mesh = new(Wall()), IsDynamic = true }] });
        Screen.Quality = RenderQuality.Low;
        for (int i = 0; i < 40; i++)                    // long enough for the world behind to be painted several times
        {
            // The walker climbs from y = -1 to 0.95 beside the wall, so anything left behind would
            // show below it.
            walker.LocalPosition = new(1, i / 20f - 1, 0);
            Frame.Step(0.02f);
        }
        using var low = Camera.Target!.ReadPixels();
        Screen.Quality = RenderQuality.Medium;
        // Nothing moves between the two readings, so one frame at medium quality shows what the
        // last one at low quality should have.
        Frame.Step(0.02f);
        using var medium = Camera.Target!.ReadPixels();
        for (int i = 0; i < low.Width * low.Height; i++)
        {
            SKColor a = low.Pixels[i], b = medium.Pixels[i];
            Assert.True(Math.Abs(a.Red - b.Red) < 12, $"{a} is not {b} at {i % low.Width}, {i / low.Width}");
        }
    }

    [Fact]
    public void Low_quality_redraws_the_lines_around_what_moves_together_with_all_others()
    {
        wall.LocalAngles = new(0, 0, 20);
        (Screen.Quality, Camera.Target) = (RenderQuality.Low, new(512, 512));
        var without = Film();
        // The child lies behind the wall and is smaller, so it stays out of sight. It may only
        // affect how the frame is drawn, not what is seen.
        wall.Add(new SceneObject("hidden") { LocalPosition = new(0, 0, 1), LocalScale = new(0.9f), Components = [new MeshRenderer { Mesh = new(Wall()), IsDynamic = true }] });
        Assert.All(without.Zip(Film(), static (a, b) => a - b), static difference => Assert.InRange(difference, -100, 100));
        // The lines must really change with the jitter, or the comparison above would prove
        // nothing.
        Assert.NotEqual(without[0], without[^1]);

        List<int> Film()
        {
            // Both films have to start from an empty cache, or the second would reuse what the
            // first one painted.
            Camera.InvalidateStaticCache();
            return [.. Enumerable.Range(0, 30).Select(frame =>
            {
                ShaderValues.Global.Set("_Jitter", new Vector2(frame * 0.13f));
                Frame.Step(0.02f);
                using var picture = Camera.Target.ReadPixels();
                return picture.Pixels.Sum(static dot => dot.Green);
            })];
        }
    }

    [Fact]
    public void Low_quality_keeps_up_with_a_camera_that_moves_and_stops()
    {
        Screen.Quality = RenderQuality.Low;
        Assert.True(ColourAt(0, 0).R > 0.5f);
        Camera.Object.LocalPosition += Vector3.UnitX * 1.2f;
        // The camera went 1.2 metres to the right, so the wall now appears at -1.2 in the picture
        // and the middle is empty. ColourAt steps the frame, and ReadPixel looks at that same
        // frame.
        for (int frame = 0; frame < 3; frame++) Assert.Equal((true, false), (ColourAt(-1.2f, 0).R > 0.5f, Camera.Target!.ReadPixel(32, 32).R > 0.5f));
    }

    [Fact]
    public void Low_quality_has_a_whole_picture_in_the_first_frame_of_another_size()
    {
        Screen.Quality = RenderQuality.Low;
        for (int i = 0; i < 5; i++) Frame.Step(0.02f);  // the next one is half done
        Camera.Target = new(96, 96);
        // Just one frame is allowed, so the work begun for the old size cannot be finished first.
        Frame.Step(0.02f);
        Assert.True(Camera.Target.ReadPixel(48, 48).R > 0.5f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_camera_that_is_switched_off_draws_all_that_is_there_when_it_is_asked(bool isLow)
    {
        Screen.Quality = isLow ? RenderQuality.Low : RenderQuality.High;
        Camera.Enabled = false;
        // This first picture fills whatever the camera keeps. The second must show the moved wall
        // and the two new objects although no frame has passed in between.
        Camera.Render();
        wall.LocalPosition = new(-1, -1, 0);
        // A sprite stands on its position, so from y = 0.5 its middle is at 1.
        World.Add(new SceneObject { LocalPosition = new(1, 0.5f, 0), Components = [new SpriteRenderer()] });
        World.Add(new SceneObject { LocalPosition = new(-1, 1, 0), Components = [new SkinnedRenderer { Mesh = new(Wall()), Bones = [Matrix4x4.Identity] }] });
        Camera.Render();
        Assert.Equal([true, true, true, false], new[] { Shows(-1, -1), Shows(1, 1), Shows(-1, 1), Shows(0, 0) });

        bool Shows(int x, int y) => Camera.Target!.ReadPixel(32 + 16 * x, 32 + 16 * y).R > 0.3f;
    }

    [Theory]
    [InlineData(1)]                                     // a picture of its own
    [InlineData(0)]                                     // depths alone, as of roofs
    public void Another_camera_leaves_no_trace_in_a_picture_that_is_painted_in_steps(int colours)
    {
        Screen.Quality = RenderQuality.Low;
        AddShade();
        World.Add(new SceneObject { LocalPosition = new(1, -1, 0), Components = [new LampGroup([new() { HaloSize = 1, DayIntensity = 1 }])] });
        // The same camera is watched twice, and only the second time with the other one present.
        // The arrays must match exactly, so 40 frames are given for the picture to settle.
        var alone = Watch();
        // It differs in size, focus distance and direction, so any state of its own that leaked
        // into the first camera's steps would show.
        var other = new Camera { FocusDistance = 1, Priority = -1, Target = new(16, 16, colours, depth: true) };
        World.Add(new SceneObject { LocalPosition = new(30, 0, 0), LocalAngles = new(0, 90, 0), Components = [other] });
        Assert.Equal(alone, Watch());

        SKColor[] Watch()
        {
            for (int i = 0; i < 40; i++) Frame.Step(0.02f);
            using var picture = Camera.Target!.ReadPixels();
            return picture.Pixels;
        }
    }

    [Fact]
    public void A_picture_that_is_asked_for_has_the_shadows_of_that_moment()
    {
        (Screen.Quality, Camera.Enabled) = (RenderQuality.Medium, false);
        var shade = AddShade();
        Camera.Render();
        Assert.True(Camera.Target!.ReadPixel(32, 32).R < 0.3f);
        // No frame is stepped before the next Render, so Render itself has to bring the shadows up
        // to date.
        shade.Destroy();
        Camera.Render();
        Assert.True(Camera.Target.ReadPixel(32, 32).R > 0.5f);
    }

    [Fact]
    public void A_wall_that_the_sun_grazes_casts_no_shadow_on_itself()
    {
        (Screen.Quality, Camera.FocusDistance, wall.LocalScale) = (RenderQuality.Medium with { AntiAliasing = AntiAliasingMode.None }, 6.5f, new(4));
        // The wall faces -z, so the sun stands only about 15 degrees above its surface, where a
        // shadow map most easily makes a surface shade itself in stripes.
        ShaderValues.Global.Set("_SunDirection", new Vector3(-3, 2, -1));
        Frame.Step(0.02f);
        using var picture = Camera.Target!.ReadPixels(8, 8, 48, 48);
        Assert.InRange(picture.Pixels.Max(static dot => dot.Red) - picture.Pixels.Min(static dot => dot.Red), 0, 10);
    }

    [Fact]
    public void A_window_without_a_size_does_no_harm()
    {
        Camera.Target = new(0, 0);
        Frame.Step(0.02f);
        // Even with a size of zero there has to be a pixel to read, and it must show the wall.
        Assert.True(Camera.Target.ReadPixel(Vector2.One).R > 0.3f);
    }

    [Fact]
    public void A_backdrop_does_not_hide_a_camera_that_draws_into_the_window()
    {
        (Screen.WorldTarget, Camera.Target) = (new(160, 90), null);
        Frame.Step(0.02f);
        Assert.True(RenderTarget.Window.ReadPixel(160, 90).R > 0.5f);
    }

    [Theory]
    [InlineData(AntiAliasingMode.None, 1, false)]
    [InlineData(AntiAliasingMode.None, 4, true)]
    [InlineData(AntiAliasingMode.EdgeBlur, 1, true)]
    [InlineData(AntiAliasingMode.EdgeSearch, 1, true)]
    public void A_picture_can_be_smoothed(AntiAliasingMode smoothing, int samples, bool isSmooth)
    {
        // Tilted edges cross the pixel grid, which gives steps without smoothing and shades in
        // between with it.
        wall.LocalAngles = new(0, 0, 20);
        Screen.Quality = RenderQuality.High with { AntiAliasing = smoothing };
        Camera.Target = new(64, 64) { Samples = samples };
        Frame.Step(0.02f);
        using var picture = Camera.Target.ReadPixels();
        // Dividing by 8 leaves at most 32 shades, so tiny differences do not count as smoothing.
        int shades = picture.Pixels.Select(dot => dot.Red / 8).Distinct().Count();
        Assert.Equal(isSmooth, shades > 12);
    }

    [Fact]
    public void A_place_in_the_picture_can_be_asked_for_its_colour_up_to_the_last_dot()
    {
        // The wall spans 1.3 to 2.3 and so covers the upper right corner of the view, which ends
        // at 2.
        wall.LocalPosition = new(1.8f, 1.8f, 0);
        Frame.Step(0.02f);
        // Here the place is a fraction of the picture. One is its very edge, which must give the
        // last pixel and not the one after it; y = 0 is the bottom.
        Assert.True(Camera.Target!.ReadPixel(Vector2.One).R > 0.5f);
        Assert.Equal(Colour.Black, Camera.Target.ReadPixel(new(1, 0)));
    }

    [Fact]
    public void The_finished_frame_can_be_saved()
    {
        Camera.Target = null;                           // into the window
        wall.LocalPosition = new(0, 1, 0);
        Frame.Step(0.02f);
        using var png = SKBitmap.Decode(Screen.CapturePng(new(Vector2.Zero, Screen.Size)));
        // The rectangle counts y from the bottom: 90 to 135 is the metre above the middle, of
        // which the wall fills the upper half, so the top row of the JPEG must be bright.
        using var jpeg = SKBitmap.Decode(Screen.CaptureJpeg(new(160, 90, 20, 45), 75));
        Assert.Equal((320, 180, 20, 45), (png.Width, png.Height, jpeg.Width, jpeg.Height));
        // The window has 45 pixels a metre. The wall's middle is one metre up, at row 45 from the
        // top, and row 135 is its mirror image, which would be bright if the PNG were upside down.
        Assert.True(png.GetPixel(160, 45).Red > 100 && png.GetPixel(160, 135).Red < 50);
        Assert.True(jpeg.GetPixel(5, 0).Red > 100);
    }

    /// <summary>Between the sun and the wall, beside the picture.</summary>
    static SceneObject AddShade()
    {
        // Three times this direction leads from the origin to the shade, so its shadow falls on
        // the middle of the wall. The shade ends at x = -2.5, outside the view, which begins at
        // -2.
        ShaderValues.Global.Set("_SunDirection", new Vector3(-1, 0, -1));
        return World.Add(new SceneObject { LocalPosition = new(-3, 0, -3), Components = [new MeshRenderer { Mesh = new(Wall()) }] });
    }
}
