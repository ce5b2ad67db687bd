using Engine;

namespace Framework;

/// <summary>The label beside an arrow in the world that points the way.</summary>
public sealed class LocationArrowDisplay : LocalBubbleDisplay
{
    readonly Row row = new() { Anchor = Anchors.Fill, Align = Anchors.Centre };

    public LocationArrowDisplay()
    {
        text = new NameText { FontSize = 24 };
        Add(row);
        row.Add(new Tag(text) { IsHitTarget = false });
    }

    /// <summary>The gap between the label and the point that it follows, in canvas units.</summary>
    public float sideMargin { get; init; } = 10;

    /// <summary>Makes the label begin at its point and run to the right, or else end at its point.</summary>
    public void SetPivot(bool left)
    {
        Pivot = Pivot with { X = left ? 0 : 1 };
        row.Padding = left ? new(sideMargin, 0, 0, 0) : new(0, 0, sideMargin, 0);
    }
}
