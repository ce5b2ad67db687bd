using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A UI element of 1920 x 1080 units, whose parts lie where the design of a screen has them. On a canvas that is too
/// small for it, it shrinks as a whole.
/// </summary>
public class ScreenSheet : UIObject
{
    /// <summary>How much the sheet shrinks in the large UI, whose canvas is 1600 units wide.</summary>
    public const float LargeUIScale = 1600 / 1920f;

    static readonly Vector2 screenSize = new(1920, 1080);

    public ScreenSheet(string name) : base(name)
    {
        Size = screenSize;
        Add(new FirstFit(this));
    }

    /// <summary>
    /// Whether the sheet also grows on a larger canvas. Its parts then keep their places over a picture that fills the
    /// screen, even in a small UI.
    /// </summary>
    public bool GrowsToFit { get; init; }

    /// <summary>Shrinks the sheet on a canvas that is too small for it.</summary>
    public void FitOnCanvas()
    {
        var room = Canvas!.Rectangle.Size / screenSize;
        float fit = MathF.Min(room.X, room.Y);
        float scale = GrowsToFit ? fit : MathF.Min(1, fit);
        if (LocalScale.X != scale) LocalScale = new(scale);
    }

    // A resized canvas lays out all that it holds, so the sheet never spends a frame at the old scale.
    protected override void ArrangeHorizontally()
    {
        if (Canvas is not null) FitOnCanvas();
    }

    /// <summary>
    /// Adds an element with its upper left corner at a point of the screen, counted from the top left.
    /// </summary>
    protected T Place<T>(T element, float x, float y) where T : UIObject => Add(PlaceAt(element, x, y));

    /// <summary>Places an element as <see cref="Place"/> does, for a parent that fills the sheet.</summary>
    protected static T PlaceAt<T>(T element, float x, float y) where T : UIObject
    {
        element.Anchor = Anchors.TopLeft;
        element.Offset = new(x, -y);
        return element;
    }

    /// <summary>Fits the sheet before anything reads the sizes of its parts.</summary>
    sealed class FirstFit(ScreenSheet sheet) : Component
    {
        protected override void OnEnabled() => sheet.FitOnCanvas();
    }
}
