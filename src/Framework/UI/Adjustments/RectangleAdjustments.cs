using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An adjustment of a UI element's offset from the place that its anchors or its layout give it.</summary>
public sealed class SetAnchoredPosition : SetRectangleProperty<Vector2>
{
    public SetAnchoredPosition(Vector2 targetPosition)
        : base(static element => element.Offset, static (element, value) => element.Offset = value, targetPosition) =>
        RestoresOnce = true;
}

public sealed class SetAnchoredPositionX(float targetPositionX) : SetRectangleProperty<float>(
    static element => element.Offset.X,
    static (element, x) => element.Offset = element.Offset with { X = x },
    targetPositionX);

public sealed class SetAnchoredPositionY(float targetPositionY) : SetRectangleProperty<float>(
    static element => element.Offset.Y,
    static (element, y) => element.Offset = element.Offset with { Y = y },
    targetPositionY);

// Width and height remember the element's own size and not its current one, which may come from its content or parent.

public sealed class SetRectWidth(float targetWidth) : SetRectangleProperty<float>(
    static element => element.Size.X, static (element, x) => element.Size = element.Size with { X = x }, targetWidth)
{
    protected override void Change(UIObject element, float targetValue) => element.Width = targetValue;
}

public sealed class SetRectHeight(float targetHeight) : SetRectangleProperty<float>(
    static element => element.Size.Y, static (element, y) => element.Size = element.Size with { Y = y }, targetHeight)
{
    protected override void Change(UIObject element, float targetValue) => element.Height = targetValue;
}
