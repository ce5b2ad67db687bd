using System.Numerics;
using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>Renders a single model on an empty page, with the camera as close as the model allows.</summary>
static class ModelPicture
{
    const float FieldOfView = 20;               // degrees

    public static SKBitmap Render(string model, string language)
    {
        LocalizationManager.Setup(language).Wait();
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear");
        string scene = $"Alone-{model}";
        ModelLibrary.Recipes.Load([(model, $"model {scene}\npage 60 60 paper\nuse {model} turn -25")]);

        var bounds = new Mesh(ModelLibrary.Recipes.Build(scene, mood).Mesh).Bounds;
        float distance = bounds.Size.Length() / MathF.Tan(FieldOfView * MathF.PI / 180);
        var eye = bounds.Centre + Vector3.Normalize(new(0, 0.25f, -1)) * distance;
        var camera = World.Add(Diorama.CreateCamera(new("", eye, bounds.Centre, FieldOfView))).Get<Camera>()!;
        World.Add(Diorama.Build(scene, mood, [camera.Viewpoint]));
        mood.Apply();

        Frame.Step(0.02f);
        var picture = RenderTarget.Window.ReadPixels();
        World.Clear();
        return picture;
    }
}
