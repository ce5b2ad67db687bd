using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using Framework;
using SkiaSharp;

namespace Game;

/// <summary>
/// Pictures of 3D models for the UI. Each shows one model, cut out and as large as it fits into a square, and is
/// rendered when it is first shown.
/// </summary>
public static class ModelThumbnails
{
    const float Size = 256;                                     // canvas units
    const float Turn = 14, Pitch = 11, FieldOfView = 10;        // degrees
    const float Margin = 0.03f;                                 // a fraction of the picture, for the ink outline

    // In a frame. Several would make it long, so without a loading screen there is only one.
    const int MaxRendersBehindLoadingScreen = 4;

    static readonly Vector3 studioPosition = new(-1000, 0, 0);          // far from any scene

    static readonly RenderQuality quality = RenderQuality.High with
    {
        ShadowMapSize = 1024,
        ReflectionDownscale = 0,
        ProxyShadowDownscale = 0,
    };

    [OutlivesRestart("the models do not change")]
    static readonly ConcurrentDictionary<(string Name, bool IsStanding), Picture> cache = new();

    static long lastRenderFrame = -1;
    static int rendersInLastFrame;

    static bool CanRenderNow => lastRenderFrame != Clock.Frame
        || (InputBlocker.IsGameBusy && rendersInLastFrame < MaxRendersBehindLoadingScreen);

    /// <summary>Returns the picture of a model, in its middle. Can be called on any thread.</summary>
    public static Picture Get(ModelName model) => Get(model, isStanding: false);

    /// <summary>Returns the picture of a model that stands on its lower edge. Can be called on any thread.</summary>
    public static Picture GetStanding(ModelName model) => Get(model, isStanding: true);

    static Picture Get(ModelName model, bool isStanding) => cache.GetOrAdd(
        (model.Name, isStanding),
        static key => new RenderedPicture(
            $"model/{key.Name}{(key.IsStanding ? "/standing" : "")}",
            new(Size),
            height => Render(key.Name, key.IsStanding, height)));

    static async Task<SKBitmap> Render(string name, bool isStanding, int height)
    {
        var light = ModelLibrary.Moods.CreateMood("noon", "summer", "clear", "indoors");
        var model = await Task.Run(() => ModelLibrary.Recipes.Build(name, light));

        await new Until(static () => CanRenderNow);
        rendersInLastFrame = lastRenderFrame == Clock.Frame ? rendersInLastFrame + 1 : 1;
        lastRenderFrame = Clock.Frame;

        var camera = new Camera
        {
            FieldOfView = FieldOfView,
            LayerMask = 1u << Camera.PrivateLayer,
            Quality = quality,
            Enabled = false,
        };
        var studio = World.Add(CreateStudio(model, isStanding, camera));
        using var renderer = new CutoutRenderer(camera, height);
        renderer.Render(light);
        studio.Destroy();

        await new Frames(1);
        return await renderer.Read();
    }

    /// <summary>Creates a scene of its own for a model, with a camera that sees it whole.</summary>
    static SceneObject CreateStudio(Model model, bool isStanding, Camera camera)
    {
        var modelRotation = Rotations.FromDegrees(0, Turn, 0);
        var cameraRotation = Rotations.FromDegrees(Pitch, 0, 0);
        var modelToView = Quaternion.Inverse(cameraRotation) * modelRotation;
        var points = model.Mesh.Vertices.ConvertAll(vertex => modelToView.Rotate(vertex.Position));
        var (position, distance) = FitToView(points, isStanding);

        var subject = new SceneObject("model")
        {
            LocalRotation = modelRotation,
            Components = [new MeshRenderer { Mesh = new(model.Mesh) }],
        };
        if (model.Instances.TryGetValue(BookVerbs.InstanceKind, out var books))
            subject.Add(BookSpines.CreateRenderer(books));

        camera.FocusDistance = distance;
        camera.Near = distance * 0.12f;
        camera.Far = distance + 110;
        return new("thumbnail")
        {
            Layer = Camera.PrivateLayer,
            LocalPosition = studioPosition,
            Children =
            [
                subject,
                new("camera")
                {
                    LocalPosition = cameraRotation.Rotate(position),
                    LocalRotation = cameraRotation,
                    Components = [camera],
                },
            ],
        };
    }

    /// <summary>
    /// Returns where a camera has to be for some points to just fit into its view, and its distance from their middle.
    /// The points and the result are in the axes of the camera.
    /// </summary>
    /// <param name="isStanding">Whether the lowest point is at the lower edge, and the view is not centred.</param>
    static (Vector3 Position, float Distance) FitToView(List<Vector3> points, bool isStanding)
    {
        var bounds = points.Aggregate(Bounds.Empty, static (sum, point) => sum.Including(point));
        float slope = MathF.Tan(FieldOfView * MathF.PI / 360) * (1 - 2 * Margin);
        float z = points.Min(point =>
        {
            var offset = Vector3.Abs(point - bounds.Centre);
            return point.Z - MathF.Max(offset.X, offset.Y) / slope;
        });
        float y = isStanding ? points.Min(point => point.Y + slope * (point.Z - z)) : bounds.Centre.Y;
        return (new(bounds.Centre.X, y, z), bounds.Centre.Z - z);
    }
}
