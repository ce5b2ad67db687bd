using Engine;

namespace Framework;

/// <summary>
/// A layout group that sets its children side by side on an arc around its middle, counter-clockwise. Angles are in
/// degrees, and 0 points to the right.
/// </summary>
public sealed class CircularLayoutGroup(string name = "") : LayoutGroup(name)
{
    const float UnfoldSeconds = 0.5f;

    Tween? currentTween;

    public float radius { get; set => SetAndMarkLayoutDirty(ref field, value); } = 100;

    /// <summary>Whether the gap between two children is a share of <see cref="autoSpacingAngle"/>.</summary>
    public bool autoSpaceChildren { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The angle that is shared out among the children as gaps, from 0 to 360.</summary>
    public float autoSpacingAngle { get; set => SetAndMarkLayoutDirty(ref field, value); } = 120;

    /// <summary>The gap between two children, unless it is automatic.</summary>
    public float manualSpacing { get; set => SetAndMarkLayoutDirty(ref field, value); } = 10;

    /// <summary>The ends of the arc, in whose middle the children gather and which none of them passes.</summary>
    public float startAngleLimit { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <inheritdoc cref="startAngleLimit"/>
    public float endAngleLimit { get; set => SetAndMarkLayoutDirty(ref field, value); } = 360;

    /// <summary>Spreads the children out from one spot to where they belong.</summary>
    public void UnfoldChildren()
    {
        currentTween?.Finish();
        float spacing = manualSpacing;
        currentTween = Tween.Run(this, UnfoldSeconds, progress => manualSpacing = spacing * progress);
    }

    /// <summary>Returns the part of the circle that a child of some width covers, in degrees.</summary>
    public float GetChildArc(float childWidth) => childWidth / (radius * MathF.Tau) * 360;

    protected override void ArrangeHorizontally()
    {
        foreach (var child in LayoutChildren()) PlaceHorizontally(child, 0, child.PreferredSize.X);
    }

    protected override void ArrangeVertically()
    {
        int count = 0;
        float totalArc = 0;
        foreach (var child in LayoutChildren())
        {
            count++;
            totalArc += GetChildArc(child.PreferredSize.X);
        }
        if (count == 0) return;

        float autoSpacing = Math.Clamp(autoSpacingAngle, 0, 360) / count;
        float gap = autoSpaceChildren ? autoSpacing : manualSpacing;
        float middle = startAngleLimit + (endAngleLimit - startAngleLimit) / 2;
        float angle = middle - ToAngle(totalArc + gap * (count - 1)) / 2;

        foreach (var child in LayoutChildren())
        {
            float arc = GetChildArc(child.PreferredSize.X);
            Place(child, Math.Clamp(angle + ToAngle(arc) / 2, startAngleLimit, endAngleLimit));
            angle += autoSpaceChildren ? autoSpacing : ToAngle(arc + manualSpacing);
        }
    }

    /// <summary>
    /// Converts a distance between children to an angle. The arc of a child counts as a distance of as many units as it
    /// has degrees, so children that are large for the circle overlap.
    /// </summary>
    float ToAngle(float length) => float.RadiansToDegrees(length / radius);

    void Place(UIObject child, float angle)
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(angle));
        var (width, height) = (child.PreferredSize.X, child.PreferredSize.Y);
        PlaceHorizontally(child, (Width - width) / 2 + radius * cosine, width);
        PlaceVertically(child, (Height - height) / 2 + radius * sine, height);
    }
}
