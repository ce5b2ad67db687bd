using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An adjustment of a UI element's offset from the place that its anchors or its layout give it.</summary>
public sealed class SetAnchoredPosition : SetRectangleProperty<Vector2>
{
    public SetAnchoredPosition()
        : base(static element => element.Offset, static (element, value) => element.Offset = value) =>
        RestoresOnce = true;

    public SetAnchoredPosition(Vector2 value) : this() => this.value = value;
}

public sealed class SetAnchoredPositionX() : SetRectangleProperty<float>(
    static element => element.Offset.X, static (element, x) => element.Offset = element.Offset with { X = x })
{
    public SetAnchoredPositionX(float value) : this() => this.value = value;
}

public sealed class SetAnchoredPositionY() : SetRectangleProperty<float>(
    static element => element.Offset.Y, static (element, y) => element.Offset = element.Offset with { Y = y })
{
    public SetAnchoredPositionY(float value) : this() => this.value = value;
}

// Width and height remember the element's own size and not its current one, which may come from its content or parent.

public sealed class SetRectWidth() : SetRectangleProperty<float>(
    static element => element.Size.X, static (element, x) => element.Size = element.Size with { X = x })
{
    public SetRectWidth(float value) : this() => this.value = value;

    protected override void Change(UIObject element, float targetValue) => element.Width = targetValue;
}

public sealed class SetRectHeight() : SetRectangleProperty<float>(
    static element => element.Size.Y, static (element, y) => element.Size = element.Size with { Y = y })
{
    public SetRectHeight(float value) : this() => this.value = value;

    protected override void Change(UIObject element, float targetValue) => element.Height = targetValue;
}
