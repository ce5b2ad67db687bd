using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>A UI element that players see, and where it is on the screen in pixels, from the bottom left.</summary>
/// <param name="Bounds">The element's rectangle, or that of the letters which a label draws.</param>
/// <param name="Visible">The part of the bounds that no ancestor clips away.</param>
/// <param name="PixelsPerUnit">The height of one of the element's own units on the screen.</param>
sealed record ShownElement(UIObject Element, Rectangle Bounds, Rectangle Visible, float PixelsPerUnit)
{
    const float MinAlpha = 0.2f;            // an element that is fainter is about to come or go
    const float MinPanelWidth = 180;        // pixels; a smaller picture without borders is an icon

    /// <summary>Whether the element hides what lies behind it.</summary>
    public bool IsPanel => Element switch
    {
        Image { Picture: { } picture, Colour.A: > 0.9f } =>
            picture.SliceBorders != default || Bounds.Width > MinPanelWidth,
        SolidRectangle { Colour.A: > 0.9f } => true,
        RawImage => true,
        _ => false,
    } && Element.EffectiveAlpha > 0.9f;

    /// <summary>Lists all elements that are shown, in the order in which they are drawn.</summary>
    public static List<ShownElement> FindAll()
    {
        var shown = new List<ShownElement>();
        foreach (var canvas in Canvas.All) Add(canvas, new Rectangle(default, Screen.Size), shown);
        return shown;
    }

    static void Add(UIObject element, Rectangle clip, List<ShownElement> shown)
    {
        if (!element.Active || element.EffectiveAlpha < MinAlpha || element is Label { IsLeftOut: true }) return;

        if (element.ClipsChildren) clip = Intersect(clip, GetBounds(element, element.Rectangle));
        var bounds = GetBounds(element, element is Label label ? GetLetters(label) : element.Rectangle);
        shown.Add(new(element, bounds, Intersect(clip, bounds), MeasureUnit(element)));
        foreach (var child in element.Children.OfType<UIObject>()) Add(child, clip, shown);
    }

    /// <summary>Returns the rectangle of a label's text without the empty space above and below its letters.</summary>
    static Rectangle GetLetters(Label label)
    {
        var settings = label.ShownLayout.Settings;
        bool isDisplayFont = settings.Font is DisplayFont;
        float above = settings.Font.Ascent - (isDisplayFont ? 1 : BodyFont.CapHeight);
        float below = isDisplayFont ? settings.Font.LineHeight - settings.Font.Ascent : 0;
        var text = label.TextRectangle;
        return text with { Y = text.Y + below * settings.Size, Height = text.Height - (above + below) * settings.Size };
    }

    /// <summary>Returns the smallest upright rectangle on the screen around one in an element's local space.</summary>
    static Rectangle GetBounds(UIObject element, Rectangle local)
    {
        Vector2[] corners =
        [
            ToScreen(element, local.BottomLeft), ToScreen(element, new(local.Right, local.Y)),
            ToScreen(element, new(local.X, local.Top)), ToScreen(element, new(local.Right, local.Top)),
        ];
        return Rectangle.FromCorners(corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
    }

    /// <summary>Returns the height in pixels that one of an element's own units has on the screen now.</summary>
    public static float MeasureUnit(UIObject element) =>
        (ToScreen(element, Vector2.UnitY) - ToScreen(element, default)).Length();

    static Vector2 ToScreen(UIObject element, Vector2 point) =>
        element.Canvas!.CanvasToScreen(element.LocalToCanvas(point));

    /// <summary>Returns the common part of two rectangles. It has no size if there is none.</summary>
    public static Rectangle Intersect(Rectangle a, Rectangle b)
    {
        var bottomLeft = Vector2.Max(a.BottomLeft, b.BottomLeft);
        var topRight = Vector2.Min(new(a.Right, a.Top), new(b.Right, b.Top));
        return Rectangle.FromCorners(bottomLeft, Vector2.Max(bottomLeft, topRight));
    }
}
