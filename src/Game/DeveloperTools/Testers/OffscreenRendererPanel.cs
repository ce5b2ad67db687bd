/*
 * Builds the chosen model under a fixed light, frames it with a camera and lets a tester component
 * render both into the panel's image. Choosing a model and pressing Show both lead to the tester's
 * SetRenderer, which calls back Build first and CreateStudio second. That order matters, as the
 * two share the field with the last built object, whose bounds place the camera.
 */
using System.Numerics;
using Engine;

namespace Game;

/// <summary>The window in which a developer tries out the off-screen renderer on any model.</summary>
public sealed class OffscreenRendererPanel : DeveloperPanel
{
    const float Small = 240, Large = 480;       // canvas units
    const float FieldOfView = 20;               // degrees

    readonly RawImage image = new() { Size = new(Large) };
    readonly OffscreenRendererTester tester;
    ModelName model;
    SceneObject shown = new();

    public OffscreenRendererPanel() : base("Off-Screen Renderer")
    {
        tester = new() { renderedObject = Build, template = CreateStudio, target = image };
        Add(tester);

        string[] models = [.. ModelLibrary.Recipes.ModelNames.Order()];
        model = models[0];
        AddDropDown("Model", models, index => Show(models[index]));
        Rows.Add(image);
        AddButtons(
            ("Show", tester.SetRenderer),
            ("Play", tester.PlayRenderer),
            ("Stop", tester.StopRenderer),
            ("Resize", Resize),
            ("Remove", tester.DisposeRenderer));
    }

    /// <summary>Shows a model in place of the one before.</summary>
    public void Show(ModelName name)
    {
        model = name;
        tester.SetRenderer();
    }

    SceneObject Build()
    {
        var light = ModelLibrary.Moods.CreateMood("noon", "summer", "clear", "indoors");
        shown = Diorama.BuildAddition(model.Name, light);
        return shown;
    }

    /// <summary>Creates a set-up whose camera sees the whole of the model.</summary>
    SceneObject CreateStudio()
    {
        var bounds = Bounds.Empty;
        foreach (var renderer in shown.GetAll<Renderer>()) bounds = bounds.Including(renderer.Bounds);

        // The distance grows with the diagonal of the bounds, so that large and small models look
        // similar in size: a diagonal of 2 gives 2 / tan 20°, about 5.5.
        float distance = bounds.Size.Length() / MathF.Tan(FieldOfView * MathF.PI / 180);
        var eye = bounds.Centre + Vector3.Normalize(new(0, 0.25f, -1)) * distance;
        return new("studio") { Children = [Diorama.CreateCamera(new("camera", eye, bounds.Centre, FieldOfView))] };
    }

    void Resize()
    {
        // The size must change before the call, as the tester takes the new resolution from the
        // image.
        image.Size = new(image.Size.X == Large ? Small : Large);
        tester.UpdateResolution();
    }
}
