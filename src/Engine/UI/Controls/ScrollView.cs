using System.Numerics;

namespace Engine;

/// <summary>A viewport that clips larger content and scrolls it by mouse wheel, dragging or scrollbars.</summary>
public class ScrollView : UIObject, IScrollHandler, IDragHandler
{
    const float UnitsPerWheelNotch = 100;
    const float SmoothScrollSeconds = 0.12f;

    Tween? smoothScroll;
    Vector2 targetOffset;

    public ScrollView(string name = "") : base(name)
    {
        IsHitTarget = true;
        ClipsChildren = true;
    }

    /// <summary>The element that is scrolled. On an axis that does not scroll, it gets the viewport's size.</summary>
    public required UIObject Content
    {
        get;
        init
        {
            field = Add(value);
            value.Pivot = new(0, 1);
        }
    }

    public bool IsVertical { get; init; } = true;
    public bool IsHorizontal { get; init; }

    public Scrollbar? VerticalBar
    {
        get;
        set
        {
            field = value;
            value?.OnChanged += y => NormalizedPosition = NormalizedPosition with { Y = y };
        }
    }

    public Scrollbar? HorizontalBar
    {
        get;
        set
        {
            field = value;
            value?.OnChanged += x => NormalizedPosition = NormalizedPosition with { X = x };
        }
    }

    /// <summary>The scroll position from 0 to 1 on each axis: x is 0 at the left end, y is 1 at the top.</summary>
    public Vector2 NormalizedPosition
    {
        get => Normalize(Content.Offset);
        set
        {
            smoothScroll?.Stop();
            SetContentOffset(new Vector2(-value.X, 1 - value.Y) * ScrollRange);
        }
    }

    protected override bool IsLayoutGroup => true;

    /// <summary>How far the content can scroll on each axis, in canvas units.</summary>
    Vector2 ScrollRange =>
        Vector2.Max(new Vector2(Content.Width, Content.Height) - new Vector2(Width, Height), Vector2.Zero);

    /// <summary>Scrolls as little as needed to make an element of the content visible.</summary>
    public void ScrollIntoView(UIObject element, bool animate = false) => ScrollTo(GetOffsetToShow(element), animate);

    Vector2 Normalize(Vector2 offset)
    {
        var range = ScrollRange;
        return new(range.X > 0 ? -offset.X / range.X : 0, range.Y > 0 ? 1 - offset.Y / range.Y : 1);
    }

    Vector2 GetOffsetToShow(UIObject element)
    {
        var topLeft = Content.CanvasToLocal(element.LocalToCanvas(new(element.Rectangle.X, element.Rectangle.Top)));
        float x = ScrollToShow(-Content.Offset.X, topLeft.X, element.Width, Width);
        float y = ScrollToShow(Content.Offset.Y, -topLeft.Y, element.Height, Height);
        return new(-x, y);

        static float ScrollToShow(float scroll, float start, float length, float viewportLength)
        {
            if (start < scroll) return start;
            if (start + length > scroll + viewportLength) return MathF.Min(start, start + length - viewportLength);
            return scroll;
        }
    }

    protected override float MeasureWidth() => Content.PreferredSize.X;
    protected override float MeasureHeight() => Content.PreferredSize.Y;

    protected override void ArrangeHorizontally()
    {
        float width = IsHorizontal ? MathF.Max(Content.PreferredSize.X, Width) : Width;
        PlaceHorizontally(Content, 0, width);
    }

    protected override void ArrangeVertically()
    {
        float height = IsVertical ? MathF.Max(Content.PreferredSize.Y, Height) : Height;
        PlaceVertically(Content, Height - height, height);
        SetContentOffset(Content.Offset);
    }

    void IScrollHandler.OnScroll(PointerEvent e)
    {
        if (smoothScroll is null or { IsDone: true }) targetOffset = Content.Offset;
        // A row goes on to the right when the wheel turns down, as a page goes on below.
        var notches = IsVertical ? new Vector2(e.Delta.X, -e.Delta.Y) : new Vector2(e.Delta.Y - e.Delta.X, 0);
        ScrollTo(targetOffset + notches * UnitsPerWheelNotch, animate: true);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        smoothScroll?.Stop();
        SetContentOffset(Content.Offset + ScreenToLocal(e.Position) - ScreenToLocal(e.Position - e.Delta));
    }

    void ScrollTo(Vector2 offset, bool animate)
    {
        var from = Content.Offset;
        targetOffset = ClampOffset(offset);
        smoothScroll?.Stop();

        if (animate) smoothScroll = Tween.Run(this, SmoothScrollSeconds, ApplyProgress);
        else SetContentOffset(targetOffset);

        void ApplyProgress(float progress) => SetContentOffset(Vector2.Lerp(from, targetOffset, progress));
    }

    void SetContentOffset(Vector2 offset)
    {
        offset = ClampOffset(offset);
        if (offset != Content.Offset) Content.Offset = offset;

        UpdateBar(VerticalBar, Height / MathF.Max(Content.Height, 1), NormalizedPosition.Y);
        UpdateBar(HorizontalBar, Width / MathF.Max(Content.Width, 1), NormalizedPosition.X);
    }

    Vector2 ClampOffset(Vector2 offset) => new(
        IsHorizontal ? Math.Clamp(offset.X, -ScrollRange.X, 0) : 0,
        IsVertical ? Math.Clamp(offset.Y, 0, ScrollRange.Y) : 0);

    static void UpdateBar(Scrollbar? bar, float visibleFraction, float value)
    {
        if (bar is null) return;
        bar.VisibleFraction = visibleFraction;
        bar.SetValue(value, notify: false);
    }
}
