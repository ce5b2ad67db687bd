using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;
using Xunit;
using Xunit.v3;

[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]     // the engine has one world

namespace Engine.Tests;

/// <summary>Draws for real, into a window that nobody sees. Where there is no OpenGL, the test is skipped and says so.</summary>
public abstract class DrawingTest : IDisposable
{
    static readonly string? problem = OpenWindow();

    /// <summary>Looks along +z from five metres before the origin; four metres of height fit into its picture.</summary>
    protected readonly Camera Camera = new() { OrthographicHalfHeight = 2, Near = 1, Far = 20, FocusDistance = 5, Background = Colour.Black, Target = new(64, 64) };

    protected DrawingTest()
    {
        Assert.SkipWhen(problem is not null, problem ?? "");
        Window.MakeContextCurrent();
        Screen.Quality = RenderQuality.High;
        World.Add(new SceneObject("camera") { LocalPosition = new(0, 0, -5), Components = [Camera] });
        ShaderValues.Global.Set("_AmbientTint", Colour.White);
        ShaderValues.Global.Set("_SunDirection", new Vector3(0, 0, -1));
        ShaderValues.Global.Set("_Paints", Enumerable.Repeat(0.8f, 3 * 64).ToArray());
    }

    public void Dispose()
    {
        World.Clear();
        StaticState.Reset();
        if (problem is null) Window.ReleaseContext();
        GC.SuppressFinalize(this);
    }

    /// <summary>A wall of one metre that faces the camera.</summary>
    protected static MeshData Wall()
    {
        var data = new MeshData();
        foreach (var corner in new[] { new Vector2(-1, -1), new(-1, 1), new(1, 1), new(1, -1) })
            data.Vertices.Add(new(new(corner / 2, 0), -Vector3.UnitZ));
        data.Indices.AddRange([0, 1, 2, 0, 2, 3]);
        return data;
    }

    protected static Texture Plain(SKColor colour)
    {
        var dot = new SKBitmap(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        dot.Erase(colour);
        return new(dot);
    }

    /// <summary>The colour at a place in the world, after a frame.</summary>
    protected Colour ColourAt(float x, float y)
    {
        Frame.Step(0.02f);
        return Camera.Target!.ReadPixel((int)((x + 2) * 16), (int)((y + 2) * 16));
    }

    // Before any test touches the world: what counts as the first state must be the first state.
    [ModuleInitializer]
    internal static void Begin()
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(DrawingTest).Assembly);
    }

    static string? OpenWindow()
    {
        try
        {
            Window.Open("Tests", 320, 180, hidden: true);
            Window.ReleaseContext();                     // tests run on other threads
            return null;
        }
        catch (StartError error) { return error.Message; }
    }
}
