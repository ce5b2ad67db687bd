using Engine;

namespace Game;

/// <summary>Lets events of a scene move the player's view to an object.</summary>
public sealed class CameraLookAtThis : Component, IContentComponent
{
    /// <summary>Glides the live drag camera to the component's own object.</summary>
    public void MoveCameraHere() => MoveCameraToTransform(Object);

    /// <summary>Glides the live drag camera to another object.</summary>
    public static void MoveCameraToTransform(SceneObject target) =>
        DragableCamera.Instance?.SetTargetPosition(target.Position);
}
