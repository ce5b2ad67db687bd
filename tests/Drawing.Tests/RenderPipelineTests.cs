using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests time slicing, shadows, anti-aliasing and render targets.</summary>
public class RenderPipelineTests : DrawingTest
{
    readonly SceneObject wall = Spawn(WallRenderer());

    [Fact]
    public void Time_slicing_matches_a_full_render_and_leaves_no_trail_behind_a_moving_object()
    {
        wall.LocalPosition = new(-1, 0, 0);
        var walker = Spawn(WallRenderer(isDynamic: true));
        Screen.Quality = RenderQuality.Low;
        for (int i = 0; i < 40; i++)                    // long enough to refresh the static cache several times
        {
            walker.LocalPosition = new(1, i / 20f - 1, 0);
            Frame.Step(0.02f);
        }
        using var sliced = Camera.Target!.ReadPixels();

        Screen.Quality = RenderQuality.Medium;
        Frame.Step(0.02f);
        using var full = Camera.Target!.ReadPixels();

        for (int i = 0; i < sliced.Width * sliced.Height; i++)
        {
            SKColor a = sliced.Pixels[i], b = full.Pixels[i];
            Assert.True(Math.Abs(a.Red - b.Red) < 12, $"{a} is not {b} at {i % sliced.Width}, {i / sliced.Width}");
        }
    }

    [Fact]
    public void Time_slicing_uses_the_same_line_jitter_inside_and_outside_dirty_rectangles()
    {
        wall.LocalAngles = new(0, 0, 20);
        Screen.Quality = RenderQuality.Low;
        Camera.Target = new(512, 512);
        var staticOnly = SumGreenOfEachFrame();

        // The wall hides this object, which therefore adds only a dirty rectangle.
        wall.Add(new SceneObject
        {
            LocalPosition = new(0, 0, 1),
            LocalScale = new(0.9f),
            Components = [WallRenderer(isDynamic: true)],
        });
        var differences = staticOnly.Zip(SumGreenOfEachFrame(), static (a, b) => a - b);

        Assert.All(differences, static difference => Assert.InRange(difference, -100, 100));
        Assert.NotEqual(staticOnly[0], staticOnly[^1]);

        List<int> SumGreenOfEachFrame()
        {
            Camera.InvalidateStaticCache();
            List<int> sums = [];
            for (int frame = 0; frame < 30; frame++)
            {
                ShaderValues.Global.Set("_Jitter", new Vector2(frame * 0.13f));
                Frame.Step(0.02f);
                using var image = Camera.Target.ReadPixels();
                sums.Add(image.Pixels.Sum(static pixel => pixel.Green));
            }
            return sums;
        }
    }

    [Fact]
    public void Time_slicing_keeps_up_with_a_camera_that_moves_and_stops()
    {
        Screen.Quality = RenderQuality.Low;
        Assert.True(ColourAt(0, 0).R > 0.5f);

        Camera.Object.LocalPosition += Vector3.UnitX * 1.2f;

        for (int frame = 0; frame < 3; frame++)
            Assert.Equal((true, false), (ColourAt(-1.2f, 0).R > 0.5f, Camera.Target!.ReadPixel(32, 32).R > 0.5f));
    }

    [Fact]
    public void Time_slicing_shows_a_complete_image_in_the_first_frame_after_a_resize()
    {
        Screen.Quality = RenderQuality.Low;
        for (int i = 0; i < 5; i++) Frame.Step(0.02f);          // leaves the back cache half done

        Camera.Target = new(96, 96);
        Frame.Step(0.02f);

        Assert.True(Camera.Target.ReadPixel(48, 48).R > 0.5f);
    }

    [Theory]
    [InlineData(1)]                                     // a colour image
    [InlineData(0)]                                     // depth only, as for the height map of roofs
    public void A_second_camera_does_not_disturb_a_time_sliced_image(int colourCount)
    {
        Screen.Quality = RenderQuality.Low;
        AddShadowCaster();
        Spawn(new LampGroup([new() { HaloSize = 1, DayIntensity = 1 }]), new(1, -1, 0));
        var undisturbed = RenderForAWhile();

        var other = new Camera { FocusDistance = 1, Priority = -1, Target = new(16, 16, colourCount, hasDepth: true) };
        Spawn(other, new(30, 0, 0)).LocalAngles = new(0, 90, 0);

        Assert.Equal(undisturbed, RenderForAWhile());

        SKColor[] RenderForAWhile()
        {
            for (int i = 0; i < 40; i++) Frame.Step(0.02f);
            using var image = Camera.Target!.ReadPixels();
            return image.Pixels;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_disabled_camera_renders_the_current_scene_on_request(bool isTimeSliced)
    {
        Screen.Quality = isTimeSliced ? RenderQuality.Low : RenderQuality.High;
        Camera.Enabled = false;
        Camera.Render();

        wall.LocalPosition = new(-1, -1, 0);
        Spawn(new SpriteRenderer(), new(1, 0.5f, 0));
        Spawn(SkinnedWallRenderer(), new(-1, 1, 0));
        Camera.Render();

        Assert.Equal([true, true, true, false], new[] { IsLit(-1, -1), IsLit(1, 1), IsLit(-1, 1), IsLit(0, 0) });

        bool IsLit(int x, int y) => Camera.Target!.ReadPixel(32 + 16 * x, 32 + 16 * y).R > 0.3f;
    }

    [Fact]
    public void A_render_on_request_updates_the_shadow_map()
    {
        Screen.Quality = RenderQuality.Medium;
        Camera.Enabled = false;
        var caster = AddShadowCaster();
        Camera.Render();
        Assert.True(Camera.Target!.ReadPixel(32, 32).R < 0.3f);

        caster.Destroy();
        Camera.Render();
        Assert.True(Camera.Target.ReadPixel(32, 32).R > 0.5f);
    }

    [Fact]
    public void A_shadow_follows_what_throws_it_in_every_frame()
    {
        Screen.Quality = RenderQuality.Medium;
        var caster = AddShadowCaster();
        Assert.True(ColourAt(0, 0).R < 0.3f);

        caster.LocalPosition += Vector3.UnitY * 10;
        Assert.True(ColourAt(0, 0).R > 0.5f);

        caster.LocalPosition -= Vector3.UnitY * 10;
        Assert.True(ColourAt(0, 0).R < 0.3f);
    }

    [Fact]
    public void A_wall_that_the_sun_grazes_has_no_shadow_acne()
    {
        Screen.Quality = RenderQuality.Medium with { AntiAliasing = AntiAliasingMode.None };
        Camera.FocusDistance = 6.5f;
        wall.LocalScale = new(4);
        ShaderValues.Global.Set("_SunDirection", new Vector3(-3, 2, -1));

        Frame.Step(0.02f);

        using var image = Camera.Target!.ReadPixels(8, 8, 48, 48);
        Assert.InRange(image.Pixels.Max(pixel => pixel.Red) - image.Pixels.Min(pixel => pixel.Red), 0, 10);
    }

    [Fact]
    public void A_camera_that_gave_its_buffers_back_renders_the_same_image_again()
    {
        Spawn(WallRenderer());
        Camera.Enabled = false;
        Camera.Render();                // the first one of a process also uploads what all cameras share
        Camera.ReleaseBuffers();
        long bytesBefore = Gpu.TextureBytes;

        Camera.Render();
        var colour = Camera.Target!.ReadPixel(32, 32);
        Assert.NotEqual(Colour.Black, colour);
        Assert.True(Gpu.TextureBytes > bytesBefore);

        Camera.ReleaseBuffers();
        Assert.Equal(bytesBefore, Gpu.TextureBytes);

        Camera.Render();
        Assert.Equal(colour, Camera.Target.ReadPixel(32, 32));
    }

    [Fact]
    public void A_target_of_size_zero_is_rendered_as_one_pixel()
    {
        Camera.Target = new(0, 0);

        Frame.Step(0.02f);

        Assert.True(Camera.Target.ReadPixel(Vector2.One).R > 0.3f);
    }

    [Fact]
    public void The_world_target_does_not_hide_a_camera_that_draws_into_the_window()
    {
        Screen.WorldTarget = new(160, 90);
        Camera.Target = null;

        Frame.Step(0.02f);

        Assert.True(RenderTarget.Window.ReadPixel(160, 90).R > 0.5f);
    }

    [Theory]
    [InlineData(AntiAliasingMode.None, 1, false)]
    [InlineData(AntiAliasingMode.None, 4, true)]
    [InlineData(AntiAliasingMode.EdgeBlur, 1, true)]
    [InlineData(AntiAliasingMode.EdgeSearch, 1, true)]
    public void Anti_aliasing_and_supersampling_smooth_a_slanted_edge(AntiAliasingMode mode, int samples, bool isSmooth)
    {
        wall.LocalAngles = new(0, 0, 20);
        Screen.Quality = RenderQuality.High with { AntiAliasing = mode };
        Camera.Target = new(64, 64) { Samples = samples };

        Frame.Step(0.02f);

        using var image = Camera.Target.ReadPixels();
        int shades = image.Pixels.Select(pixel => pixel.Red / 8).Distinct().Count();
        Assert.Equal(isSmooth, shades > 12);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void High_and_low_dynamic_range_show_the_same_image(bool isTimeSliced)
    {
        Screen.Quality = isTimeSliced ? RenderQuality.Low : RenderQuality.High;
        var lowRange = ColourAt(0.4f, 0.4f);

        Camera.Target = new(64, 64, isHighRange: true);

        Assert.Equal(lowRange.R, ColourAt(0.4f, 0.4f).R, 0.01f);
        Assert.True(lowRange.R > 0.5f);
    }

    [Fact]
    public void A_pixel_can_be_read_at_the_very_edge_of_the_viewport()
    {
        wall.LocalPosition = new(1.8f, 1.8f, 0);

        Frame.Step(0.02f);

        Assert.True(Camera.Target!.ReadPixel(Vector2.One).R > 0.5f);
        Assert.Equal(Colour.Black, Camera.Target.ReadPixel(new(1, 0)));
    }

    [Fact]
    public void Screenshots_show_the_requested_area_upright()
    {
        Camera.Target = null;                           // into the window
        wall.LocalPosition = new(0, 1, 0);
        Frame.Step(0.02f);

        using var png = SKBitmap.Decode(PlayUntilDone(Screen.CapturePng(new(Vector2.Zero, Screen.Size))));
        using var jpeg = SKBitmap.Decode(PlayUntilDone(Screen.CaptureJpeg(new(160, 90, 20, 45), 75)));

        Assert.Equal((320, 180, 20, 45), (png.Width, png.Height, jpeg.Width, jpeg.Height));
        Assert.True(png.GetPixel(160, 45).Red > 100 && png.GetPixel(160, 135).Red < 50);
        Assert.True(jpeg.GetPixel(5, 0).Red > 100);
    }

    /// <summary>Adds an object outside the camera's view that casts its shadow on the wall.</summary>
    static SceneObject AddShadowCaster()
    {
        ShaderValues.Global.Set("_SunDirection", new Vector3(-1, 0, -1));
        return Spawn(WallRenderer(), new(-3, 0, -3));
    }
}
