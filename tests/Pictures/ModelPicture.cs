/*
 * Builds a recipe with one model on a page, measures its mesh to place the camera, then builds the
 * same recipe into the world, draws one frame and reads the window before the world is cleared.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>A model alone on a bare page, as large as fits.</summary>
static class ModelPicture
{
    const float Lens = 20;                      // degrees

    public static SKBitmap Paint(string model)
    {
        LocalizationManager.Setup("en").Wait();
        var (recipes, mood) = (ModelLibrary.Recipes, ModelLibrary.Moods.CreateMood("noon", "summer", "clear"));
        recipes.Load([(model, $"model Alone-{model}\npage 60 60 paper\nuse {model} turn -25")]);
        var box = new Mesh(recipes.Build($"Alone-{model}", mood).Mesh).Bounds;
        // The distance grows with the diagonal of the box: divided by tan 20°, about 0.364, a
        // diagonal of 2 puts the camera about 5.5 from the centre.
        float distance = box.Size.Length() / MathF.Tan(Lens * MathF.PI / 180);
        var view = World.Add(Diorama.CreateCamera(new("", box.Centre + Vector3.Normalize(new(0, 0.25f, -1)) * distance, box.Centre, Lens)));
        World.Add(Diorama.Build($"Alone-{model}", mood, view.Get<Camera>()!.ViewProjection, Screen.Size));
        mood.Apply();
        Frame.Step(0.02f);
        var picture = RenderTarget.Window.ReadPixels();
        World.Clear();
        return picture;
    }
}
