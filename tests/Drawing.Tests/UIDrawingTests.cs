using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests drawing UI elements, and the texture atlas of their pictures.</summary>
public class UIDrawingTests : DrawingTest
{
    static readonly Colour red = new(1, 0, 0), green = new(0, 1, 0);

    readonly Canvas canvas;

    // Not a field initializer, which would fit the canvas to the screen before the base class has opened the window.
    public UIDrawingTests() => canvas = World.Add(new Canvas { ReferenceResolution = new(320, 180) });

    [Fact]
    public void Elements_cover_fade_and_clip_each_other()
    {
        var window = canvas.Add(new SolidRectangle
        {
            Colour = red,
            Size = new(100, 100),
            ClipsChildren = true,
            Children = [new SolidRectangle { Colour = green, Size = new(100, 100), Offset = new(50, 0) }],
        });
        Assert.Equal((red, green, Colour.Black), (PixelAt(-25, 0), PixelAt(25, 0), PixelAt(75, 0)));

        window.Alpha = 0.5f;
        Assert.Equal(0.5f, PixelAt(-25, 0).R, 0.01f);

        window.Children[0].LocalScale = new(0.1f);      // a changed transform is redrawn too
        Assert.Equal(0, PixelAt(25, 0).G);
    }

    [Fact]
    public void A_picture_that_was_not_preloaded_holds_up_no_fade_and_is_there_when_the_fade_ends()
    {
        canvas.Add(new Image("disc") { Size = new(77, 77), Alpha = 0.5f });

        Assert.Equal(Colour.Black, PixelAt(0, 0));
        Assert.NotEqual(Colour.Black, PixelAt(0, 0));
    }

    [Theory]
    [InlineData(17, true)]
    [InlineData(190, false)]        // all in the engine's own font, as no other may be installed
    public void A_fading_text_is_never_drawn_with_holes_and_a_title_is_there_at_once(int length, bool isThereAtOnce)
    {
        const char FirstLetter = 'À';
        string middle = string.Concat(Enumerable.Range(FirstLetter + 1, length - 2).Select(static letter => (char)letter));
        var text = Text.Plain($"<color=#FF0000>{FirstLetter}</color>{middle}<color=#00FF00>Z</color>");
        var label = canvas.Add(new Label(text) { Width = 310, FontSize = 18, Colour = new(0, 0, 1) });

        var firstFrame = DrawFading();
        var shown = firstFrame;
        for (int frame = 0; frame < 1000 && shown == (false, false); frame++) shown = DrawFading();
        Assert.Equal(((isThereAtOnce, isThereAtOnce), (true, true)), (firstFrame, shown));

        (bool HasFirstLetter, bool HasLastLetter) DrawFading()
        {
            label.Alpha = label.Alpha == 1 ? 0.9f : 1;
            Frame.Step(0.02f);
            using var pixels = RenderTarget.Window.ReadPixels();
            return (pixels.Pixels.Any(static pixel => pixel.Red > 50), pixels.Pixels.Any(static pixel => pixel.Green > 50));
        }
    }

    [Fact]
    public void A_picture_that_the_game_renders_appears_when_it_is_done_and_again_when_it_must_be_larger()
    {
        var renderedHeights = new List<int>();
        var image = canvas.Add(new Image(new RenderedPicture("red", new(64), Render)) { Size = new(100, 100) });
        Assert.Equal(Colour.Black, PixelAt(0, 0));

        Assert.True(SpinWait.SpinUntil(() => PixelAt(0, 0) == red, TimeSpan.FromSeconds(10)));
        image.Size = new(400, 400);
        Assert.True(SpinWait.SpinUntil(() => PixelAt(0, 80) == red, TimeSpan.FromSeconds(10)));
        Assert.Equal([320, 640], renderedHeights);

        Task<SKBitmap> Render(int height)
        {
            renderedHeights.Add(height);
            var bitmap = new SKBitmap(height, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            bitmap.Erase(SKColors.Red);
            return Task.FromResult(bitmap);
        }
    }

    [Fact]
    public void A_resized_canvas_becomes_sharp_although_a_picture_still_waits_for_the_game()
    {
        var small = new Vector2(160, 90);
        var sharp = World.Add(new Canvas { ReferenceResolution = small, Children = [Disc()] });
        var sharpEdge = ReadEdge(sharp);
        sharp.Destroy();

        var never = new TaskCompletionSource<SKBitmap>().Task;
        canvas.Add(new Image(new RenderedPicture("late", new(10), _ => never)) { Offset = new(-60, 0) });
        canvas.Add(Disc());
        ReadEdge(canvas);
        canvas.ReferenceResolution = small;
        Assert.True(SpinWait.SpinUntil(() => ReadEdge(canvas).SequenceEqual(sharpEdge), TimeSpan.FromSeconds(10)));

        static Image Disc() => new("disc") { Size = new(40, 40) };

        static Colour[] ReadEdge(Canvas canvas)
        {
            Frame.Step(0.02f);
            Frame.Step(0.02f);
            int centre = (int)canvas.CanvasToScreen(Vector2.Zero).Y;
            int edge = (int)canvas.CanvasToScreen(new(20, 0)).X;
            return [.. Enumerable.Range(edge - 8, 12).Select(x => RenderTarget.Window.ReadPixel(x, centre))];
        }
    }

    [Fact]
    public void A_picture_that_fills_the_screen_stays_there_while_its_canvas_changes_the_scale()
    {
        canvas.Add(new Image("disc") { Anchor = Anchors.Fill, Fit = Fit.Cover });
        var colour = PixelAt(0, 0);
        Assert.NotEqual(Colour.Black, colour);

        for (float width = 310; width > 200; width -= 10)
        {
            canvas.ReferenceResolution = new(width, width * 9 / 16);
            Assert.Equal(colour, PixelAt(0, 0));
        }
    }

    [Fact]
    public void A_destroyed_canvas_leaves_the_screen_although_nothing_else_changes()
    {
        canvas.Add(new SolidRectangle { Colour = red, Size = new(100, 100) });
        var front = World.Add(new Canvas { Order = 1, Children = [new SolidRectangle { Anchor = Anchors.Fill }] });
        Assert.NotEqual(red, PixelAt(0, 0));

        front.Destroy();
        Assert.Equal(red, PixelAt(0, 0));
    }

    [Fact]
    public void A_radial_fill_runs_clockwise_from_the_top()
    {
        canvas.Add(new Image("disc")
        {
            Size = new(100, 100),
            FillAmount = 0.25f,
            FillDirection = FillDirection.Clockwise,
        });

        Assert.NotEqual(Colour.Black, PixelAt(30, 30));
        Assert.Equal(
            (Colour.Black, Colour.Black, Colour.Black),
            (PixelAt(30, -30), PixelAt(-30, -30), PixelAt(-30, 30)));
    }

    [Fact]
    public void The_atlas_keeps_within_its_budget_while_what_is_shown_stays_whole()
    {
        const long MaxBytes = 80 << 20;                 // the budget, and what a frame may add to it
        const int Pictures = 100, Size = 900;           // five times as much
        canvas.Add(new Image("disc") { Size = new(40, 40), Offset = new(-100, 0) });
        canvas.Add(new Label(Text.Plain("the wren stays")) { Width = 200, FontSize = 20 });
        Frame.Step(0.02f);
        byte[] shown = ReadScreen();
        long bytesBefore = Gpu.TextureBytes;            // with the textures that the first frame needs besides
        Assert.Contains(shown, static value => value > 0 && value < 255);

        for (int i = 0; i < Pictures; i++)
        {
            var passing = new Image("disc") { Size = new(Size, Size - i), Offset = new(1000, 0), Fit = Fit.Stretch };
            canvas.Add(passing);
            Assert.Equal(shown, ReadScreen());
            passing.Destroy();
            Assert.InRange(Gpu.TextureBytes, 0, bytesBefore + MaxBytes);
        }

        static byte[] ReadScreen()
        {
            Frame.Step(0.02f);
            using var pixels = RenderTarget.Window.ReadPixels();
            return pixels.Bytes;
        }
    }

    [Fact]
    public void The_atlas_never_evicts_large_pictures_that_are_visible()
    {
        for (int i = 0; i < 15; i++) canvas.Add(WideImage(1100 + i, y: 10 * i - 70));

        Assert.All(Enumerable.Range(0, 15), i => Assert.NotEqual(Colour.Black, PixelAt(0, 10 * i - 70)));
    }

    [Fact]
    public void A_large_picture_that_is_drawn_while_it_is_preloaded_can_be_evicted_later()
    {
        var image = canvas.Add(WideImage(1200));
        canvas.Add(WideImage(1300, y: 20));             // is preloaded first, which takes a frame

        var preloading = PicturePreloader.Preload(canvas);
        while (!preloading.IsCompleted) Frame.Step(0.02f);

        // Each new width is a new texture, so the first one is evicted long before the end.
        for (int i = 0; i < 30; i++)
        {
            image.Width += 2;
            Assert.NotEqual(Colour.Black, PixelAt(0, 0));
        }
    }

    static Image WideImage(int width, int y = 0) =>
        new("disc") { Size = new(width, 8), Offset = new(0, y), Fit = Fit.Stretch };

    /// <summary>Renders a frame and returns the window's colour at canvas units from the centre.</summary>
    Colour PixelAt(float x, float y)
    {
        Frame.Step(0.02f);
        var pixel = canvas.CanvasToScreen(new(x, y));
        return RenderTarget.Window.ReadPixel((int)pixel.X, (int)pixel.Y);
    }
}
