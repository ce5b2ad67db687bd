using Framework;

namespace Game;

/// <summary>A condition that holds while the live drag camera is the one with a given name, in any case.</summary>
public sealed class CurrentDragableCamera : Condition
{
    public string name = ShopCameras.ShopCameraName;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => DragableCamera.OnInstanceChanged += changed,
            static changed => DragableCamera.OnInstanceChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        string.Equals(DragableCamera.Instance?.Object.Name, name, StringComparison.OrdinalIgnoreCase);
}
