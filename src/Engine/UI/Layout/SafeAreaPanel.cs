using System.Numerics;

namespace Engine;

/// <summary>
/// A component that fits a UI element, which otherwise fills the screen, into the part that no notch or rounded corner
/// covers. The margins on the left and on the right are kept equal.
/// </summary>
public sealed class SafeAreaPanel : Component
{
    static Rectangle? overrideArea;

    Rectangle fittedArea;
    Vector2 fittedScreenSize;

    /// <summary>How much of the margins on the left and right is applied, from 0 to 1.</summary>
    public float xFactor { get; init; } = 1;

    /// <summary>How much of the margins at the top and bottom is applied, from 0 to 1.</summary>
    public float yFactor { get; init; } = 1;

    /// <summary>
    /// Makes all panels fit another part of the screen, in pixels from the bottom left, to see the UI as a device with
    /// a notch would show it. An area without width and height ends that.
    /// </summary>
    public static void SetSaveAreaOverride(Rectangle area) => overrideArea = area.Size == default ? null : area;

    protected override void OnEnabled() => ApplySafeArea();

    protected internal override void OnUpdate()
    {
        if (GetSafeArea() != fittedArea || Screen.Size != fittedScreenSize) ApplySafeArea();
    }

    static Rectangle GetSafeArea()
    {
        if (overrideArea is { } area) return area;

        area = Window.SafeArea;
        float margin = MathF.Max(area.X, Screen.Size.X - area.Right);
        return area with { X = margin, Width = Screen.Size.X - 2 * margin };
    }

    void ApplySafeArea()
    {
        (fittedArea, fittedScreenSize) = (GetSafeArea(), Screen.Size);
        if (fittedScreenSize.X == 0 || fittedScreenSize.Y == 0) return;

        var factor = Vector2.Clamp(new(xFactor, yFactor), Vector2.Zero, Vector2.One);
        var bottomLeft = fittedArea.BottomLeft / fittedScreenSize;
        var topRight = new Vector2(fittedArea.Right, fittedArea.Top) / fittedScreenSize;
        ((UIObject)Object).Anchor = new(bottomLeft * factor, Vector2.One - (Vector2.One - topRight) * factor);
    }
}
