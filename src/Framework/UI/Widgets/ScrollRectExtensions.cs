using System.Numerics;
using Engine;

namespace Framework;

/// <summary>Finds the scroll positions that bring a child of a scroll view's content to the view's middle.</summary>
public static class ScrollRectExtensions
{
    /// <summary>Returns the normalized vertical position, from 0 at the bottom to 1 at the top.</summary>
    public static float GetNormalizedPositionToBringChildInto(this ScrollView scrollRect, UIObject child)
    {
        float fromTop = scrollRect.Content.Rectangle.Top - GetCentre(scrollRect, child).Y;
        return 1 - Normalize(fromTop, scrollRect.Height, scrollRect.Content.Height);
    }

    /// <summary>Returns the normalized horizontal position, from 0 at the left end to 1 at the right.</summary>
    public static float GetNormalizedPositionToBringChildIntoHorizontal(this ScrollView scrollRect, UIObject child)
    {
        float fromLeft = GetCentre(scrollRect, child).X - scrollRect.Content.Rectangle.X;
        return Normalize(fromLeft, scrollRect.Width, scrollRect.Content.Width);
    }

    /// <summary>Scrolls vertically to a child of the content, without animation.</summary>
    public static void SnapContentToPositionToBringChildIntoView(this ScrollView scrollRect, UIObject child) =>
        scrollRect.NormalizedPosition = scrollRect.NormalizedPosition with
        {
            Y = scrollRect.GetNormalizedPositionToBringChildInto(child),
        };

    static Vector2 GetCentre(ScrollView scrollRect, UIObject child) =>
        scrollRect.Content.CanvasToLocal(child.LocalToCanvas(child.Rectangle.Centre));

    /// <summary>Returns how far to scroll, from 0 to 1, to have a point of the content in the middle.</summary>
    static float Normalize(float point, float viewLength, float contentLength)
    {
        float range = contentLength - viewLength;
        return range > 0 ? Math.Clamp((point - viewLength / 2) / range, 0, 1) : 0;
    }
}
