using Engine;
using Framework;

namespace Game;

/// <summary>Says that a text takes the name of a camera that the player can drag.</summary>
public sealed class ShopCameraNameAttribute : NameAttribute
{
    public override string Subject => "camera of the shop";
    public override IEnumerable<string> Defined => [ShopCameras.ShopCameraName, ShopCameras.SumsCameraName];
}

/// <summary>A condition that holds while the live drag camera is the one with a given name, in any case.</summary>
public sealed class CurrentDragableCamera : Condition
{
    [ShopCameraName(IgnoresCase = true)] public string name = ShopCameras.ShopCameraName;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => DragableCamera.OnInstanceChanged += changed,
            static changed => DragableCamera.OnInstanceChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        string.Equals(DragableCamera.Instance?.Object.Name, name, StringComparison.OrdinalIgnoreCase);
}
