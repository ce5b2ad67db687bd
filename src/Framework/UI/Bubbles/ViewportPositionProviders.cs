using System.Numerics;
using Engine;

namespace Framework;

/// <summary>Supplies the point on screen that a UI element follows, such as the place of a character's head.</summary>
public interface IViewportPositionProvider
{
    /// <summary>Returns the point, from (0, 0) at the bottom left of the screen to (1, 1) at the top right.</summary>
    Vector3 GetPosition();

    /// <summary>Returns whether there is a point: what is followed and the camera that sees it still exist.</summary>
    bool IsValid();
}

/// <summary>Supplies the point on screen of a world object. Its z is the depth in front of the main camera.</summary>
public sealed class TransformViewportPositionProvider : IViewportPositionProvider
{
    public required SceneObject transform;

    public Vector3 GetPosition() => MainCamera.camera!.ToViewport(transform.Position);
    public bool IsValid() => MainCamera.IsSetup && transform.Exists();
}

/// <summary>Supplies the middle of the top edge of a focusable world object's rectangle on screen.</summary>
public sealed class NavigatableViewportPositionProvider : IViewportPositionProvider
{
    public required NavigatableElement3D element;

    public Vector3 GetPosition()
    {
        var bounds = element.GetViewportRect();
        return new(bounds.Centre.X, bounds.Top, 0);
    }

    public bool IsValid() => MainCamera.IsSetup && element.Exists();
}

/// <summary>Supplies the centre on screen of a UI element.</summary>
public class RectTransformViewportPositionProvider : IViewportPositionProvider
{
    public required UIObject element;

    public Vector3 GetPosition() => new(element.GetViewportBounds().Centre, 0);
    public virtual bool IsValid() => element.Exists();
}

/// <summary>Supplies the centre on screen of a UI element whose canvas stands in the 3D world.</summary>
public sealed class RectTransformWorldViewportPositionProvider : RectTransformViewportPositionProvider
{
    public override bool IsValid() => MainCamera.IsSetup && base.IsValid();
}
