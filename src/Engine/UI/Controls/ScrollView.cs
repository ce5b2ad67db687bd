using System.Numerics;

namespace Engine;

/// <summary>A window onto something larger, moved by the wheel, by dragging or with bars.</summary>
public class ScrollView : UIObject, IScrollHandler, IDragHandler
{
    const float NotchLength = 100, GlideTime = 0.12f;

    Tween? glide;
    Vector2 target;

    public ScrollView(string name = "") : base(name)
    {
        IsHitTarget = true;
        ClipsChildren = true;
    }

    /// <summary>What is looked at. Unless it may scroll sideways, it is as wide as the view.</summary>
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

    public Scrollbar? VerticalBar { get; set { field = value; Connect(value, share => NormalizedPosition = NormalizedPosition with { Y = share }); } }
    public Scrollbar? HorizontalBar { get; set { field = value; Connect(value, share => NormalizedPosition = NormalizedPosition with { X = share }); } }

    /// <summary>Where the view stands, in shares of the way it can go: 0 is the left end, 1 the top.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var way = Way;
            return new(way.X > 0 ? -Content.Offset.X / way.X : 0, way.Y > 0 ? 1 - Content.Offset.Y / way.Y : 1);
        }
        set
        {
            glide?.Stop();
            ScrollTo(new Vector2(-value.X, 1 - value.Y) * Way);
        }
    }

    /// <summary>Brings an element inside the content into view.</summary>
    public void ScrollIntoView(UIObject element, bool glides = false)
    {
        var place = Content.CanvasToLocal(element.LocalToCanvas(new(element.Rectangle.X, element.Rectangle.Top)));
        Go(new(-Reach(-Content.Offset.X, place.X, element.Width, Width), Reach(Content.Offset.Y, -place.Y, element.Height, Height)), glides);

        static float Reach(float now, float start, float length, float view) =>
            start < now ? start : start + length > now + view ? MathF.Min(start, start + length - view) : now;
    }

    protected override bool IsLayoutGroup => true;

    /// <summary>The way the content can move.</summary>
    Vector2 Way => Vector2.Max(new Vector2(Content.Width, Content.Height) - new Vector2(Width, Height), default);

    protected override float MeasureWidth() => Content.PreferredSize.X;
    protected override float MeasureHeight() => Content.PreferredSize.Y;

    protected override void ArrangeHorizontally() => PlaceHorizontally(Content, 0, IsHorizontal ? MathF.Max(Content.PreferredSize.X, Width) : Width);

    protected override void ArrangeVertically()
    {
        float height = IsVertical ? MathF.Max(Content.PreferredSize.Y, Height) : Height;
        PlaceVertically(Content, Height - height, height);
        ScrollTo(Content.Offset);
    }

    void IScrollHandler.OnScroll(PointerEvent e)
    {
        if (glide is null or { IsDone: true }) target = Content.Offset;
        var notches = IsVertical ? new Vector2(e.Delta.X, -e.Delta.Y) : new Vector2(-e.Delta.Y, 0);
        Go(target + notches * NotchLength, glides: true);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        glide?.Stop();
        ScrollTo(Content.Offset + ScreenToLocal(e.Position) - ScreenToLocal(e.Position - e.Delta));
    }

    void Go(Vector2 offset, bool glides)
    {
        var from = Content.Offset;
        target = Restrict(offset);
        glide?.Stop();
        if (glides) glide = Tween.Run(this, GlideTime, share => ScrollTo(Vector2.Lerp(from, target, share)));
        else ScrollTo(target);
    }

    void ScrollTo(Vector2 offset)
    {
        offset = Restrict(offset);
        if (offset != Content.Offset) Content.Offset = offset;
        Show(VerticalBar, Height / MathF.Max(Content.Height, 1), NormalizedPosition.Y);
        Show(HorizontalBar, Width / MathF.Max(Content.Width, 1), NormalizedPosition.X);
    }

    Vector2 Restrict(Vector2 offset) => new(IsHorizontal ? Math.Clamp(offset.X, -Way.X, 0) : 0, IsVertical ? Math.Clamp(offset.Y, 0, Way.Y) : 0);

    static void Show(Scrollbar? bar, float seen, float value)
    {
        if (bar is null) return;
        bar.VisibleFraction = seen;
        bar.SetValue(value, notify: false);
    }

    static void Connect(Scrollbar? bar, Action<float> move)
    {
        if (bar is not null) bar.OnChanged += move;
    }
}
