using Engine;
using Framework;

namespace Game;

/// <summary>
/// The paper of a speech bubble of any size, whose tail slides along the lower edge and leans towards the speaker. Its
/// pivot is the middle of that edge.
/// </summary>
public class TailedBubble : Image
{
    const float TailInset = 36;             // the least distance from the tail to a side, clear of the corner
    const float MaxLeanDegrees = 48;
    const float LeanDistance = 30;          // a speaker this far to the side of the tail makes it lean halfway
    const float OutlineTop = 3;             // height of the lower outline's inner edge

    readonly UIObject tailRoot;
    readonly Image tail;
    float leanDegrees;

    public TailedBubble(string name = "") : base("kit/bubble-sale", name)
    {
        Pivot = new(0.5f, 0);
        tail = new("kit/bubble-tail") { Pivot = new(0.5f, 2 / 3f), Offset = new(0, OutlineTop + 1) };

        // The tail turns about a round base, whose upper half this patch of paper hides.
        var patch = new SolidRectangle
        {
            Colour = UIColours.Cream, Size = new(40, 20), Pivot = new(0.5f, 0), Offset = new(0, OutlineTop),
        };
        tailRoot = Add(new UIObject("Tail")
        {
            Anchor = Anchors.Bottom, Size = default, IgnoresLayout = true, Children = [tail, patch],
        });
    }

    /// <summary>Points the tail at a speaker who is a distance to the right of the bubble's middle.</summary>
    public void PointAt(float distance)
    {
        float reach = MathF.Max(0, Width / 2 - TailInset);
        float slide = Math.Clamp(distance, -reach, reach);
        tailRoot.Offset = new(slide, 0);

        float rest = distance - slide;
        float lean = MaxLeanDegrees * rest / (MathF.Abs(rest) + LeanDistance);
        if (lean == leanDegrees) return;

        leanDegrees = lean;
        tail.LocalAngles = new(0, 0, lean);
    }
}
