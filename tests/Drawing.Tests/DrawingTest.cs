using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;
using Xunit;
using Xunit.v3;

[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]     // the engine has one world

namespace Engine.Tests;

/// <summary>Base class of tests that render with OpenGL in a hidden window; skipped without OpenGL.</summary>
public abstract class DrawingTest : IDisposable
{
    static readonly string? skipReason = OpenWindow();

    readonly SynchronizationContext? previousContext = SynchronizationContext.Current;

    /// <summary>
    /// An orthographic camera that looks at the origin along +z, and shows 4 by 4 metres in 64 by 64 pixels.
    /// </summary>
    protected readonly Camera Camera = new()
    {
        OrthographicHalfHeight = 2,
        Near = 1,
        Far = 20,
        FocusDistance = 5,
        Background = Colour.Black,
        Target = new(64, 64),
    };

    protected DrawingTest()
    {
        Assert.SkipWhen(skipReason is not null, skipReason ?? "");
        Window.MakeContextCurrent();
        MainThread.Install();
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
        if (skipReason is null) Window.ReleaseContext();
        SynchronizationContext.SetSynchronizationContext(previousContext);
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Lets frames pass until a task is done, and returns its result. A test that awaits the task instead would go on
    /// in another thread, which has no OpenGL.
    /// </summary>
    protected static T PlayUntilDone<T>(Task<T> task)
    {
        while (!task.IsCompleted) Frame.Step(0.02f);
        return task.Result;
    }

    /// <summary>Returns the mesh data of a square of one metre that faces the camera.</summary>
    protected static MeshData Wall()
    {
        var data = new MeshData();
        foreach (var corner in (Vector2[])[new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)])
            data.Vertices.Add(new(new(corner / 2, 0), -Vector3.UnitZ));
        data.Indices.AddRange([0, 1, 2, 0, 2, 3]);
        return data;
    }

    protected static MeshRenderer WallRenderer(bool isDynamic = false) =>
        new() { Mesh = new(Wall()), IsDynamic = isDynamic };

    protected static SkinnedRenderer SkinnedWallRenderer() =>
        new() { Mesh = new(Wall()), Bones = [Matrix4x4.Identity] };

    /// <summary>Adds an object with one component to the world.</summary>
    protected static SceneObject Spawn(Component component, Vector3 position = default, float scale = 1) =>
        World.Add(new SceneObject { LocalPosition = position, LocalScale = new(scale), Components = [component] });

    protected static Texture SolidTexture(SKColor colour)
    {
        var texel = new SKBitmap(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        texel.Erase(colour);
        return new(texel);
    }

    /// <summary>Renders a frame and returns the colour that the camera shows at a world x and y.</summary>
    protected Colour ColourAt(float x, float y)
    {
        Frame.Step(0.02f);
        return Camera.Target!.ReadPixel((int)((x + 2) * 16), (int)((y + 2) * 16));
    }

    // Runs before any test has changed a static field.
    [ModuleInitializer]
    internal static void RecordInitialState()
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(DrawingTest).Assembly);
    }

    /// <summary>Opens the hidden test window. Returns null on success, and otherwise the error message.</summary>
    static string? OpenWindow()
    {
        try
        {
            Window.Open("Tests", 320, 180, hidden: true);
            Window.ReleaseContext();            // tests run on other threads
            return null;
        }
        catch (StartError error)
        {
            return error.Message;
        }
    }
}
