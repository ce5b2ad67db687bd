using System.Numerics;
using Engine;

namespace Game;

/// <summary>Where something appears on the screen: from 0, 0 at the lower left to 1, 1.</summary>
public readonly record struct ViewportRect(Vector2 Min, Vector2 Max)
{
    /// <summary>For what has no place of its own: a small rectangle in the middle.</summary>
    public static readonly ViewportRect Default = new(new(0.4f), new(0.6f));

    public Vector2 GetCenter() => (Min + Max) / 2;
    public Vector2 GetTopCenter() => new(GetCenter().X, Max.Y);

    /// <summary>With both axes in widths of the screen, so that distances can be compared.</summary>
    public Vector2 GetCenterStretched() => GetCenter() * new Vector2(1, Screen.Size.Y / Screen.Size.X);

    public bool IsCenterOnScreen() => IsOnScreen(GetCenter());
    public bool IsAnyCornerOnScreen() => IsOnScreen(Min) || IsOnScreen(Max) || IsOnScreen(new(Min.X, Max.Y)) || IsOnScreen(new(Max.X, Min.Y));
    public bool ContainsViewportPoint(Vector2 point) => point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;

    /// <summary>In units of a canvas, from its middle.</summary>
    public Rectangle GetScreenSpaceRect(Canvas canvas) =>
        Rectangle.Between(canvas.PointAt(Min * Screen.Size), canvas.PointAt(Max * Screen.Size));

    public static ViewportRect FromUI(UIObject element)
    {
        var place = element.Rectangle;
        return element.Canvas is { } canvas ? new(ToViewport(place.Corner), ToViewport(place.Corner + place.Size)) : Default;

        Vector2 ToViewport(Vector2 point) => canvas.PixelAt(element.ToPlane(point)) / Screen.Size;
    }

    static bool IsOnScreen(Vector2 point) => point is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
}
