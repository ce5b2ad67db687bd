using System.Numerics;
using Engine;

namespace Game;

/// <summary>The space that a sale bubble and the callout above it ask of the layout, in canvas units.</summary>
/// <param name="Head">The point just above the visitor's head, which may lie outside the screen.</param>
/// <param name="Size">The size of the bubble's body.</param>
/// <param name="Room">The fraction of its space that the bubble takes: less than 1 while it opens or closes.</param>
/// <param name="CalloutSize">The size of the bark, offer or sum above the bubble.</param>
/// <param name="CalloutRoom">The fraction of its space that the callout takes: 0 if there is none.</param>
/// <param name="IsOffer">Whether the callout is the large offer, which has a row of its own.</param>
public readonly record struct BubbleRequest(
    Vector2 Head,
    Vector2 Size,
    float Room = 1,
    Vector2 CalloutSize = default,
    float CalloutRoom = 0,
    bool IsOffer = false);

/// <summary>The rectangles of a sale bubble and of the callout above it at their full size, in canvas units.</summary>
public readonly record struct BubblePlacement(Rectangle Bubble, Rectangle Callout);

/// <summary>
/// Places sale bubbles in a row above their visitors, their callouts in a row above that, and the large offer along the
/// upper edge, where it leaves the shop's name free. Nothing overlaps or leaves the area. The result is a continuous
/// function of the input, so bubbles move only as smoothly as it changes.
/// </summary>
public static class BubbleLayout
{
    /// <summary>The number of bubbles with a pile of books that fit side by side on the narrowest screen.</summary>
    public const int MaxBubbles = 5;

    /// <summary>How far the badges on a sale bubble's corners, and its tail, reach beyond its body.</summary>
    public const float Overhang = 24;

    /// <summary>The distance from the top of a sale bubble's body to the callout above it.</summary>
    public const float CalloutGap = 28;

    const float CalloutMargin = 6;
    const float MinCalloutCover = 48;       // a callout reaches at least this far past the middle of its bubble

    /// <summary>Computes where bubbles and callouts go. The placements are in the order of the requests.</summary>
    public static void Arrange(ReadOnlySpan<BubbleRequest> requests, Rectangle area, Span<BubblePlacement> placements)
    {
        Span<int> order = stackalloc int[requests.Length];
        SortFromLeftToRight(requests, order);
        ArrangeBubbles(requests, order, area, placements);
        ArrangeCallouts(requests, order, area, placements);
    }

    /// <summary>
    /// Decides which callouts can be shown together. They are admitted in the order of the requests, as long as each
    /// admitted one still lies inside the area, above its own bubble and below the offer, which has to come first.
    /// </summary>
    public static void AdmitCallouts(ReadOnlySpan<BubbleRequest> requests, Rectangle area, Span<bool> isAdmitted)
    {
        Span<BubbleRequest> trial = stackalloc BubbleRequest[requests.Length];
        Span<BubblePlacement> placements = stackalloc BubblePlacement[requests.Length];
        for (int i = 0; i < requests.Length; i++) trial[i] = requests[i] with { CalloutRoom = 0 };

        for (int i = 0; i < requests.Length; i++)
        {
            isAdmitted[i] = false;
            if (requests[i].CalloutRoom == 0) continue;

            trial[i] = requests[i] with { CalloutRoom = 1 };
            Arrange(trial, area, placements);
            isAdmitted[i] = DoCalloutsFit(trial, placements, area);
            if (!isAdmitted[i]) trial[i] = requests[i] with { CalloutRoom = 0 };
        }
    }

    static bool DoCalloutsFit(ReadOnlySpan<BubbleRequest> requests, Span<BubblePlacement> placements, Rectangle area)
    {
        float ceiling = area.Top;
        for (int i = 0; i < requests.Length; i++)
        {
            if (requests[i].CalloutRoom == 0) continue;

            var (bubble, callout) = placements[i];
            if (callout.Right > area.Right || callout.Top > ceiling) return false;

            if (requests[i].IsOffer)
            {
                ceiling = callout.Y;
                continue;
            }

            float maxShift = GetMaxShift(callout.Width) + (bubble.Width / 2 - MinCalloutCover);
            if (MathF.Abs(callout.Centre.X - bubble.Centre.X) > maxShift) return false;
        }

        return true;
    }

    static float GetMaxShift(float calloutWidth) => MathF.Max(0, calloutWidth / 2 - MinCalloutCover);

    static void SortFromLeftToRight(ReadOnlySpan<BubbleRequest> requests, Span<int> order)
    {
        for (int i = 0; i < requests.Length; i++)
        {
            int slot = i;
            for (; slot > 0 && requests[order[slot - 1]].Head.X > requests[i].Head.X; slot--)
                order[slot] = order[slot - 1];
            order[slot] = i;
        }
    }

    static void ArrangeBubbles(
        ReadOnlySpan<BubbleRequest> requests, Span<int> order, Rectangle area, Span<BubblePlacement> placements)
    {
        Span<RowItem> row = stackalloc RowItem[order.Length];
        float headroom = Overhang;
        for (int i = 0; i < order.Length; i++)
        {
            var request = requests[order[i]];
            row[i] = new(request.Head.X, (request.Size.X + 2 * Overhang) * request.Room, Weight: request.Room);
            headroom = MathF.Max(headroom, (CalloutGap + request.CalloutSize.Y) * request.CalloutRoom);
        }

        RowSolver.Separate(row, area.X, area.Right);

        for (int i = 0; i < order.Length; i++)
        {
            var request = requests[order[i]];
            float highest = area.Top - headroom - request.Size.Y;
            float bottom = MathF.Min(MathF.Max(request.Head.Y, area.Y) + Overhang, highest);
            placements[order[i]] = new(new(new(row[i].Centre - request.Size.X / 2, bottom), request.Size), default);
        }
    }

    static void ArrangeCallouts(
        ReadOnlySpan<BubbleRequest> requests, Span<int> order, Rectangle area, Span<BubblePlacement> placements)
    {
        Span<RowItem> row = stackalloc RowItem[order.Length], offers = stackalloc RowItem[order.Length];
        for (int i = 0; i < order.Length; i++)
        {
            var request = requests[order[i]];
            float centre = placements[order[i]].Bubble.Centre.X;
            float maxShift = GetMaxShift(request.CalloutSize.X);

            // An offer is a button. It keeps to the visitor, who stands still, while neighbours push the bubble about.
            if (request.IsOffer) centre = Math.Clamp(request.Head.X, centre - maxShift, centre + maxShift);

            // A wide callout gives way more, as it can go further without leaving its bubble.
            float weight = 1 / (maxShift + CalloutMargin);
            float width = request.CalloutSize.X + 2 * CalloutMargin;
            var item = new RowItem(centre, width * request.CalloutRoom, weight * request.CalloutRoom);
            var gap = new RowItem(centre, 0, 0);
            (row[i], offers[i]) = request.IsOffer ? (gap, item) : (item, gap);
        }

        RowSolver.Separate(row, area.X, area.Right);
        RowSolver.Separate(offers, area.X, area.Right);

        // Callouts share one lower edge, so that none hides the bubble of a visitor who stands higher.
        float highestTop = float.MinValue;
        for (int i = 0; i < requests.Length; i++)
        {
            float room = MathF.Max(requests[i].Room, requests[i].CalloutRoom);
            highestTop = MathF.Max(highestTop, placements[i].Bubble.Y + requests[i].Size.Y * room);
        }

        for (int i = 0; i < order.Length; i++)
        {
            ref var placement = ref placements[order[i]];
            var request = requests[order[i]];
            var size = request.CalloutSize;
            var foot = request.IsOffer          // opens downwards, while the bubbles make room
                ? new Vector2(offers[i].Centre, area.Top - size.Y * request.CalloutRoom)
                : new Vector2(row[i].Centre, highestTop + CalloutGap);
            placement = placement with { Callout = new(foot - new Vector2(size.X / 2, 0), size) };
        }
    }
}
