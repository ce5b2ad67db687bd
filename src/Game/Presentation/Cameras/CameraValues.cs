using Engine;
using Framework;

namespace Game;

/// <summary>A dynamic number that is how far the player has zoomed in, from 0 to 1.</summary>
public sealed class MainCameraZoomLevel : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => ZoomInOut.OnZoomLevelChanged += changed,
            static changed => ZoomInOut.OnZoomLevelChanged -= changed),
    ];

    protected override float Calculate(Date date) => ZoomInOut.ZoomLevel;
}

/// <summary>Base class of dynamic numbers that read one axis of what the live drag camera publishes.</summary>
public abstract class DraggableCameraValue : DynamicFloat
{
    public VectorChannel channel;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => DragableCamera.OnPositionChanged += changed,
            static changed => DragableCamera.OnPositionChanged -= changed),
    ];
}

/// <summary>A dynamic number that is the drag camera's position within its reach, from -1 to 1.</summary>
public sealed class DraggableCameraPosition : DraggableCameraValue
{
    protected override float Calculate(Date date) => DragableCamera.normalizedOffset.Get(channel);
}

/// <summary>A dynamic number that is how fast the player moves the drag camera, in its units a second.</summary>
public sealed class DraggableCameraDelta : DraggableCameraValue
{
    protected override float Calculate(Date date) => DragableCamera.InstanceDelta.Get(channel);
}
