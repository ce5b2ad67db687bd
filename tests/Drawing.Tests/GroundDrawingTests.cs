using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests that a painted ground shows the right thing, and sharply, wherever the camera goes.</summary>
public class GroundDrawingTests : DrawingTest
{
    const double MinSharpness = 0.65;           // of a texture that is aligned with the pixels

    static readonly Vector3 start = new(0, 5, -16);

    readonly GroundPainting painting;
    readonly PaintedGround ground;

    public GroundDrawingTests()
    {
        Screen.Quality = RenderQuality.Medium with { AntiAliasing = AntiAliasingMode.None };
        ShaderValues.Global.Set("_SunDirection", Vector3.UnitY);
        Camera.Target = null;
        Camera.OrthographicHalfHeight = null;
        Camera.Far = 100;
        var panned = Look(start + new Vector3(12, 0, 0), new(12, 0, 0), fieldOfView: 26);
        var opening = Look(start, Vector3.Zero, fieldOfView: 26);

        // Ragged black lines that run away from the viewer.
        string lines = string.Concat(Enumerable.Range(-8, 17).Select(static i => $"M{i * 500 + 100} -2000v4000"));
        var moods = new MoodTable("moods", "paints\n white #FFFFFF\n black #000000");
        var recipes = new ModelRecipes(moods, new([]));
        recipes.Load([("test", $"model place\npage white 90 40\nstroke black 200 \"{lines}\"")]);

        painting = recipes.PaintGround("place", moods.CreateMood(), opening);
        ground = World.Add(PaintedGround.Create(painting, [opening, panned])).Get<PaintedGround>()!;
    }

    [Theory]
    [InlineData(0, 5, -16, 0, 26, false)]       // the opening view
    [InlineData(10, 5, -16, 10, 26, false)]     // panned
    [InlineData(10, 5, -16, 10, 5, true)]       // zoomed in
    [InlineData(-31, 2, -3, -30, 26, true)]     // close, and far from all that was expected
    [InlineData(1, 2, 5, 0, 20, true)]          // from behind
    public void Any_view_soon_looks_as_if_the_ground_had_been_painted_for_it(
        float x, float y, float z, float targetX, float fieldOfView, bool needsCloseUp)
    {
        var view = Look(new(x, y, z), new(targetX, 0, 0), fieldOfView);
        int[] atOnce = Render();
        for (int frame = 0; frame < 2 || ground.IsRepainting; frame++) Frame.Step(0.02f);
        int[] settled = Render();

        ground.Object.Destroy();
        World.Add(PaintedGround.Create(painting, [view]));
        int[] ideal = Render();

        Assert.Equal(needsCloseUp, GetSharpness(atOnce) < MinSharpness * GetSharpness(ideal));
        Assert.InRange(GetSharpness(settled) / GetSharpness(ideal), MinSharpness, 1.1f);
        Assert.InRange(GetMeanDifference(settled, ideal), 0, 3);
        Assert.InRange(GetMeanDifference(atOnce, ideal), 0, 20);        // blurred at worst, but never smeared
    }

    [Fact]
    public void A_ground_looks_the_same_wherever_it_stands()
    {
        int[] atOrigin = Render();

        var offset = new Vector3(-2000, 0, 300);
        ground.Object.Destroy();
        var moved = PaintedGround.Create(painting, [Camera.Viewpoint]);
        moved.LocalPosition = offset;
        World.Add(moved);
        Camera.Object.Position += offset;

        Assert.InRange(GetMeanDifference(atOrigin, Render()), 0, 3);
    }

    [Fact]
    public void Time_slicing_redraws_the_reflection_in_puddles_only_now_and_then_while_the_camera_moves()
    {
        var values = ShaderValues.Global;
        values.SetKeyword("IS_RAINING_ON", true);
        values.Set("_RainFactor", 1);
        values.Set("_SunDirection", new Vector3(0, 1, -2));
        values.Set("_StageEdge", new Vector2(-100, -101));
        values.Set("_ShapeTex", SolidTexture(SKColors.White));
        values.Set("_DepthMin", new Vector3(999));                 // no roof here
        var wall = WallRenderer();
        Spawn(wall, new(0, 0, 4), scale: 6);
        Screen.Quality = RenderQuality.Low;
        Render();

        int[] moving = [];
        List<int> drawCalls = [];
        for (float x = 0.05f; x < 1; x += 0.05f)
        {
            moving = Move(x);
            drawCalls.Add(Gpu.DrawCalls);
        }
        int[] stopped = [];
        for (int i = 0; i < 20; i++) stopped = Render();            // time for an image that draws the reflection
        Screen.Quality = RenderQuality.Medium;
        int[] ideal = Render();
        wall.IsReflected = false;
        int[] unreflected = Render();

        // An image draws the reflection, which is the wall and the sky, or the wall's shadow, but never both.
        Assert.Equal(2, drawCalls.Max() - drawCalls.Min());
        double visible = GetMeanDifference(ideal, unreflected);
        Assert.InRange(GetMeanDifference(ideal, moving), 0, visible / 3);
        Assert.InRange(GetMeanDifference(ideal, stopped), 0, visible / 10);

        int[] Move(float x)
        {
            Look(start + x * Vector3.UnitX, x * Vector3.UnitX, fieldOfView: 26);
            return Render();
        }
    }

    /// <summary>Draws a frame and returns the brightness of its pixels.</summary>
    static int[] Render()
    {
        Frame.Step(0.02f);
        using var image = RenderTarget.Window.ReadPixels();
        return [.. image.Pixels.Select(static pixel => (int)pixel.Green)];
    }

    // Squaring makes one steep step count for more than the same step spread over several pixels.
    static double GetSharpness(int[] pixels) =>
        pixels.Zip(pixels.Skip((int)Screen.Size.X), static (above, below) => Math.Pow(above - below, 2)).Average();

    static double GetMeanDifference(int[] a, int[] b) => a.Zip(b, static (p, q) => Math.Abs(p - q)).Average();

    Viewpoint Look(Vector3 from, Vector3 to, float fieldOfView)
    {
        Camera.Object.Position = from;
        Camera.Object.Rotation = Rotations.LookAlong(to - from);
        Camera.FieldOfView = fieldOfView;
        return Camera.Viewpoint;
    }
}
