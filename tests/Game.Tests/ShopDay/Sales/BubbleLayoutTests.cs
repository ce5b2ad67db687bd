using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class BubbleLayoutTests
{
    const float Tolerance = 0.05f;

    static readonly Vector2 narrow = new(108, 90), wide = new(188, 90), bark = new(260, 90), offer = new(520, 200);
    static readonly Rectangle screen = new(-750, -380, 1500, 780);

    [Theory]
    [InlineData(new float[] { -300, 300 }, new float[] { -300, 300 })]                  // far apart: above the heads
    [InlineData(new float[] { -50, 50 }, new float[] { -78, 78 })]                      // each gives way by half
    [InlineData(new float[] { 50, -50, 400 }, new float[] { 78, -78, 400 })]            // in any order
    [InlineData(new float[] { 5000, 6000 }, new float[] { 516, 672 })]                  // along the edge
    public void Bubbles_move_from_their_visitors_no_further_than_they_must(float[] heads, float[] expected)
    {
        var placements = Arrange([.. heads.Select(static x => new BubbleRequest(new(x, 0), narrow))], screen);

        Assert.Equal(expected, placements.Select(static placement => MathF.Round(placement.Bubble.Centre.X)));
    }

    [Theory]
    [InlineData(1264, 720)]         // the largest interface
    [InlineData(1554, 1144)]        // 4:3
    [InlineData(3474, 784)]         // 32:9
    public void Nothing_overlaps_or_leaves_the_area_in_any_view(float width, float height)
    {
        var area = new Rectangle(-width / 2, -height / 2, width, height);
        var random = new Random(1);
        for (int round = 0; round < 5000; round++)
        {
            var requests = Admit(CreateCrowd(random), area);
            var placements = Arrange(requests, area);

            var bubbles = placements.Select(static placement => Grow(placement.Bubble, BubbleLayout.Overhang));
            var callouts = placements.Where((_, i) => requests[i].CalloutRoom > 0).Select(static one => one.Callout);
            Rectangle[] all = [.. bubbles.Concat(callouts).Select(static one => Grow(one, -Tolerance))];
            foreach (var (index, one) in all.Index())
            {
                Assert.True(area.Contains(one.BottomLeft) && area.Contains(one.BottomLeft + one.Size), $"{one} is out");
                Assert.DoesNotContain(all[(index + 1)..], one.Overlaps);
            }
        }
    }

    [Fact]
    public void A_small_step_of_the_camera_or_of_a_transition_moves_nothing_far()
    {
        var random = new Random(2);
        for (int round = 0; round < 5000; round++)
        {
            var before = Admit(CreateCrowd(random), screen);
            before[0] = before[0] with { Room = random.Next(3) / 4f, CalloutRoom = 0 };
            BubbleRequest[] after = [.. before.Select(static one => one with { Head = one.Head + Vector2.One })];
            after[0] = after[0] with { Room = after[0].Room + 0.01f };

            foreach (var (index, (from, to)) in Arrange(before, screen).Zip(Arrange(after, screen)).Index().Skip(1))
            {
                Assert.InRange(Vector2.Distance(from.Bubble.Centre, to.Bubble.Centre), 0, 8);
                if (before[index].CalloutRoom > 0)
                    Assert.InRange(Vector2.Distance(from.Callout.Centre, to.Callout.Centre), 0, 8);
            }
        }
    }

    [Fact]
    public void The_large_offer_stays_where_it_is_when_a_neighbour_arrives_and_speaks()
    {
        var asking = new BubbleRequest(default, narrow, 1, offer, 1, IsOffer: true);
        var neighbour = new BubbleRequest(new(110, 0), wide, 1, bark, 1);

        var alone = Arrange([asking], screen)[0];
        var crowded = Arrange([asking, neighbour], screen)[0];

        Assert.NotEqual(alone.Bubble, crowded.Bubble);
        Assert.Equal(alone.Callout.X, crowded.Callout.X, 0.1f);
    }

    [Theory]
    [InlineData(new float[] { 0, 156 }, new[] { true, true })]                  // two make room for each other
    [InlineData(new float[] { 0, 156, -156 }, new[] { true, true, false })]     // the last in rank has none left
    public void A_bark_gives_way_rather_than_leave_its_bubble(float[] heads, bool[] expected)
    {
        var requests = Admit([.. heads.Select(static x => new BubbleRequest(new(x, 0), narrow, 1, bark, 1))], screen);

        Assert.Equal(expected, requests.Select(static request => request.CalloutRoom > 0));
    }

    /// <summary>Returns visitors in a row as a camera might see them: near or far, on the screen or off it.</summary>
    static BubbleRequest[] CreateCrowd(Random random)
    {
        var middle = new Vector2(random.Next(-2500, 2500), random.Next(-900, 900));
        float spacing = random.Next(5, 500);
        int[] spots = [.. Enumerable.Range(0, BubbleLayout.MaxBubbles)];
        random.Shuffle(spots);

        return [.. spots.Take(random.Next(1, spots.Length + 1)).Select(CreateVisitor)];

        BubbleRequest CreateVisitor(int spot, int rank)
        {
            bool asks = rank == 0 && random.Next(2) == 0;
            return new(
                Head: middle + new Vector2(spot * spacing, random.Next(-60, 60)),
                Size: random.Next(2) == 0 ? narrow : wide,
                CalloutSize: asks ? offer : new(random.Next(100, 400), random.Next(50, 150)),
                CalloutRoom: asks ? 1 : random.Next(2),
                IsOffer: asks);
        }
    }

    static BubbleRequest[] Admit(BubbleRequest[] requests, Rectangle area)
    {
        bool[] isAdmitted = new bool[requests.Length];
        BubbleLayout.AdmitCallouts(requests, area, isAdmitted);
        return [.. requests.Select((request, i) => isAdmitted[i] ? request : request with { CalloutRoom = 0 })];
    }

    static BubblePlacement[] Arrange(BubbleRequest[] requests, Rectangle area)
    {
        var placements = new BubblePlacement[requests.Length];
        BubbleLayout.Arrange(requests, area, placements);
        return placements;
    }

    static Rectangle Grow(Rectangle rectangle, float margin) =>
        new(rectangle.BottomLeft - new Vector2(margin), rectangle.Size + new Vector2(2 * margin));
}
