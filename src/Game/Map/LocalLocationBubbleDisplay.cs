using Engine;
using Framework;

namespace Game;

/// <summary>The bubble that hangs a place's button below that place's point on the 3D map.</summary>
public sealed class LocalLocationBubbleDisplay : LocalBubbleDisplay
{
    readonly MoveCameraOnSelect cameraMover = new();

    public LocalLocationBubbleDisplay()
    {
        Size = default;
        locationButton = Add(new LocationButton { Pivot = new(0.5f, 1) });
        locationButton.Add(cameraMover);
        text = locationButton.Caption;
    }

    public LocationButton locationButton { get; }

    /// <summary>Binds the bubble's button to a place.</summary>
    /// <param name="anchor">Where a drag camera, if the map has one, glides when the button takes the focus.</param>
    public void SetLocation(LocationTemplate template, SceneObject anchor)
    {
        cameraMover.TransformOverride = anchor.Name;
        locationButton.Setup(template);
        Name = $"LocationButtonUI {template.name}";
    }
}
