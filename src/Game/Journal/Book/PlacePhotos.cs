using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using Framework;
using SkiaSharp;

namespace Game;

/// <summary>
/// Photographs of the places on a summer noon, for the UI. Each is taken once, of a copy of the place's scene that is
/// built on a worker thread. As the copy then has to reach the graphics card, that waits for a loading screen, and
/// there for a frame of its own.
/// </summary>
public static class PlacePhotos
{
    static readonly Vector3 studioPosition = new(-2000, 0, 0);          // far from any scene

    [OutlivesRestart("the models do not change")]
    static readonly ConcurrentDictionary<(string Model, string Language), RenderedPicture> cache = new();

    static long lastFrame = -1;                 // in which a photograph was taken
    static bool isBuilding;                     // a copy

    /// <summary>Returns the photograph of a place as it is now, with its signs in the current language.</summary>
    /// <param name="size">The size in canvas units. All pictures of a place have that of the first.</param>
    public static RenderedPicture Get(LocationTemplate place, Vector2 size) => cache.GetOrAdd(
        (GetModel(place), LocalizationManager.currentLanguage),
        key => new RenderedPicture(
            $"photo/{key.Model}/{key.Language}", size, height => Take(key.Model, size / size.Y * height)));

    /// <summary>
    /// Returns a photograph of a place as it is now that has been taken in any language, or null if there is none.
    /// </summary>
    public static Picture? FindTaken(LocationTemplate place) => cache
        .Where(entry => entry.Key.Model == GetModel(place) && entry.Value.IsRendered)
        .Select(static entry => entry.Value)
        .FirstOrDefault();

    static string GetModel(LocationTemplate place) => PlaceSet.Of(place.scene).model.Name;

    static async Task<SKBitmap> Take(string model, Vector2 pixelSize)
    {
        var shot = ModelLibrary.Recipes.GetShots(model).First(static shot => shot.Name == "photo");
        var light = ModelLibrary.Moods.CreateMood("noon", "summer", "clear", "place", shot.Name);
        using var target = new RenderTarget((int)pixelSize.X, (int)pixelSize.Y) { Samples = 2 };
        var photographer = Diorama.CreateCamera(shot, target);
        var camera = photographer.Get<Camera>()!;
        camera.Enabled = false;                     // it renders only on request
        camera.LayerMask = 1u << Camera.PrivateLayer;
        var viewpoint = new Viewpoint(shot.From, shot.Rotation, camera.HalfViewSize, pixelSize);

        // Without a loading screen one after another, so that the frames do not lack the cores.
        await new Until(static () => InputBlocker.IsGameBusy || !isBuilding);
        SceneObject place;
        isBuilding = true;
        try
        {
            place = await Task.Run(() => Diorama.Build(model, light, [viewpoint]));
        }
        finally
        {
            isBuilding = false;
        }

        // A place that has its picture taken makes no sound, and changes nothing in the run.
        foreach (var host in place.GetAll<ComponentHost>()) host.Enabled = false;

        await new Until(static () => InputBlocker.IsGameBusy && lastFrame != Clock.Frame);
        lastFrame = Clock.Frame;
        var studio = World.Add(new SceneObject("photographed place")
        {
            Layer = Camera.PrivateLayer, LocalPosition = studioPosition, Children = [place, photographer],
        });
        light.ApplyDuring(camera.Render);
        studio.Destroy();

        await new Frames(1);
        return target.ReadPixels();
    }
}
