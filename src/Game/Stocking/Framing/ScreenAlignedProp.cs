using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows a model that belongs with a part of the UI, however far the camera backs away. The model's origin is kept on a
/// plane of the world, behind the middle of a UI element's lower edge, and it is scaled with that element's width.
/// </summary>
/// <param name="plane">The floor or wall on which the model stays.</param>
/// <param name="metresAcross">How many of the model's metres the UI element is wide.</param>
sealed class ScreenAlignedProp(string model, Mood mood, UIObject element, Plane plane, float metresAcross) : Component
{
    readonly MeshRenderer renderer = new();

    protected override void OnCreated()
    {
        BuildMesh();
        Object.Add(renderer);
    }

    protected override void OnEnabled()
    {
        Frame.OnCamerasMoved += FollowElement;
        LocalizationManager.onLanguageChanged += BuildMesh;
    }

    protected override void OnDisabled()
    {
        Frame.OnCamerasMoved -= FollowElement;
        LocalizationManager.onLanguageChanged -= BuildMesh;
    }

    void BuildMesh() => renderer.Mesh = new(ModelLibrary.Recipes.Build(model, mood).Mesh);

    void FollowElement()
    {
        var bounds = element.GetViewportBounds();
        if (MainCamera.camera is not { } camera || bounds.Width <= 0) return;

        var left = Project(camera, bounds.BottomLeft);
        var right = Project(camera, bounds.BottomLeft + new Vector2(bounds.Width, 0));
        Object.LocalPosition = (left + right) / 2;
        Object.LocalScale = new(Vector3.Distance(left, right) / metresAcross);
    }

    Vector3 Project(Camera camera, Vector2 viewportPoint)
    {
        var (origin, direction) = camera.ViewportToRay(viewportPoint);
        return origin - direction * Plane.DotCoordinate(plane, origin) / Plane.DotNormal(plane, direction);
    }
}
