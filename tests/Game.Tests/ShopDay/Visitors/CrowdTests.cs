using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays the most crowded day in every place, and watches every visitor in every frame.</summary>
public sealed class CrowdTests(ITestOutputHelper output) : VisitorDayTest
{
    const int Crowd = 37;
    const float Tolerance = 0.02f;

    const float Bodies = 0.78f, Umbrellas = 1.16f;      // metres between two people in the queue or on the way out

    public static TheoryData<string, Weather, int, float> Days => new()
    {
        { "MarketSquare", Weather.Rain, 60, Umbrellas },
        { "MarketSquare", Weather.Sunny, 10, Bodies },
        { "Harbour", Weather.Sunny, 60, Bodies },
        { "Harbour", Weather.Storm, 20, Umbrellas },
        { "Park", Weather.Sunny, 30, Bodies },
        { "Park", Weather.Rain, 30, Umbrellas },
        { "University", Weather.Sunny, 30, Bodies },
        { "OldTheatre", Weather.Rain, 30, Umbrellas },
        { "Wrenfold", Weather.Sunny, 30, Bodies },
    };

    [Theory]
    [MemberData(nameof(Days))]
    public void Nobody_collides_jumps_or_appears_in_view_and_everybody_is_served(
        string place, Weather weather, int framesPerSecond, float singleFileDistance)
    {
        Arrive(place, weather);
        int served = 0;
        VisitorSpawner.OnVisitorSpawned += visitor =>
        {
            Assert.False(IsInView(visitor), "a visitor appeared in view");
            visitor.OnVisitorStoppedBrowsing += () => served++;
            visitor.OnVisitorDestroyed += gone =>
                Assert.True(IsBeyondPanning(gone.Object.Position), "a visitor vanished in view");
        };
        var spawner = Start(Crowd);

        var lastPoses = new Dictionary<Visitor, (Vector3 Position, Vector3 Forward)>();
        var (leastDistance, leastOutdoors, topSpeed, topTurnRate) = (float.MaxValue, float.MaxValue, 0f, 0f);
        double start = Clock.Time, tradeSeconds = 0;
        while (!spawner.IsFinished || spawner.Object.Children.Count > 0)
        {
            Frame.Step(1f / framesPerSecond);
            Assert.True(Clock.Time - start < 240, "the crowd is stuck");
            if (!spawner.IsFinished) tradeSeconds = Clock.Time - start;

            var visitors = spawner.Object.GetAll<Visitor>();
            foreach (var (i, visitor) in visitors.Index())
            {
                var (position, forward) = (visitor.Object.Position, visitor.Object.Forward);
                foreach (var other in visitors.Take(i))
                {
                    float distance = GroundDistance(position, other.Object.Position);
                    bool areOutdoors = position.Y + other.Object.Position.Y < 0.01f;
                    leastDistance = MathF.Min(leastDistance, distance);
                    if (areOutdoors && visitor.HasLeftShop == other.HasLeftShop)
                        leastOutdoors = MathF.Min(leastOutdoors, distance);
                }

                if (lastPoses.TryGetValue(visitor, out var last))
                {
                    topSpeed = MathF.Max(topSpeed, GroundDistance(position, last.Position) * framesPerSecond);
                    topTurnRate = MathF.Max(topTurnRate, Vector3.Distance(forward, last.Forward) * framesPerSecond);
                }
                lastPoses[visitor] = (position, forward);
            }
        }

        output.WriteLine($"{place} {weather}: {leastDistance:0.00} m apart, {leastOutdoors:0.00} m in single file, "
            + $"{topSpeed:0.00} m/s, {float.RadiansToDegrees(topTurnRate):0} degrees/s, {tradeSeconds:0} s of trade");
        Assert.Empty(Errors);
        Assert.Equal(Crowd, served);
        Assert.InRange(leastDistance, RightOfWayModule.BodyClearance - Tolerance, 1);
        Assert.InRange(leastOutdoors, singleFileDistance - Tolerance, 2);
        Assert.InRange(topSpeed, 1, 1.45f);
        Assert.InRange(float.RadiansToDegrees(topTurnRate), 90, 400);
    }

    [Fact]
    public void Nobody_comes_in_a_wheelchair_while_another_may_be_on_the_ramp()
    {
        var look = new CharacterVisStack();
        var condition = new RampIsFree();
        Assert.False(condition.ShouldAddToStack(look), "without a shop");

        Arrive("Harbour");
        Assert.True(condition.ShouldAddToStack(look));
        var first = VisitorBody.Create(new() { canUseSteps = false });
        Location.Current!.VisitorSpawnerInstance!.Object.Add(first.Object);
        Assert.False(condition.ShouldAddToStack(look));
        first.Object.Destroy();
        Assert.True(condition.ShouldAddToStack(look));
    }

    [Fact]
    public void Visitors_removed_at_any_moment_leave_no_place_taken_and_no_way_blocked()
    {
        Arrive("Harbour");
        var spawner = Start(Crowd);
        for (int second = 0; !spawner.IsFinished; second++)
        {
            Assert.True(second < 200, "the crowd is stuck");
            Step(1);
            if (second % 4 == 0) Cards.RandomEntry(spawner.Object.Children)?.Destroy();
        }

        Assert.Empty(Errors);
        Assert.InRange(Location.VisitorsInShopToday, 15, Crowd - 1);
    }

    [Fact]
    public void While_people_queue_a_place_at_the_shelves_changes_hands_within_seconds()
    {
        Arrive("Harbour");
        var spawner = Location.Current!.VisitorSpawnerInstance!;
        var vacatedAt = new Dictionary<Vector3, double>();
        List<double> gaps = [];
        for (int i = 0; i < 16; i++)
        {
            var visitor = spawner.CreateVisitor(CMSManager.Get<VisitorTemplate>("visitor_Poet"))!;
            visitor.OnVisitorStoppedBrowsing += () => vacatedAt[GetPlace(visitor)] = Clock.Time;
            visitor.OnVisitorBeganBrowsing += () =>
            {
                if (vacatedAt.TryGetValue(GetPlace(visitor), out double time)) gaps.Add(Clock.Time - time);
            };
            Step(1.5f);
        }
        Step(70);

        Assert.Equal(12, gaps.Count);
        Assert.InRange(gaps.Average(), 2, 6);

        static Vector3 GetPlace(Visitor visitor) => Vector3.Round(visitor.Object.Position * 10);
    }

    [Fact]
    public void A_day_that_is_finished_in_full_trade_leaves_the_visitors_standing_and_brings_no_more()
    {
        Arrive("Harbour");
        var spawner = Start(Crowd);
        Step(30);

        // The scene lingers, as it does behind a slow fade.
        var fade = new TaskCompletionSource();
        SceneLoader.AddAwaitedOperation(1, () => fade.Task);
        int logStart = LogReceiver.GetLog().Length, spawned = Location.VisitorsSpawnedToday;
        Location.Current!.FinishDay();
        Step(30);

        Assert.NotEmpty(spawner.Object.Children);
        Assert.Equal(spawned, Location.VisitorsSpawnedToday);
        Assert.DoesNotMatch("(?m)^(Error|Exception): ", TestLog.GetLinesSince(logStart));
        fade.SetResult();
        Host.UntilIn(SceneLoader.MAP_SCENE);
    }

    [Fact]
    public void Paths_begin_and_end_beyond_what_panning_shows_in_any_window()
    {
        foreach (string place in GameScenes.Places)
        {
            Arrive(place);
            var paths = Location.Current!.PathHandler!;
            var ends = paths.inPaths.Select(static path => path.myPath.Samples[0])
                .Concat(paths.outPaths.Select(static path => path.myPath.Samples[^1]));

            foreach (int width in new[] { 960, 1280, 1680, 2560 })
            {
                SimulatedInput.ResizeWindow(new(width, 720));
                Step(0.1f);
                Assert.All(ends, end => Assert.True(IsBeyondPanning(end), $"{place} at {width} x 720"));
            }
            Location.Current.FinishDay();
            Host.UntilIn(SceneLoader.MAP_SCENE);
        }
    }

    [Fact]
    public void Walking_and_queueing_allocate_nothing()
    {
        Arrive("Harbour", Weather.Rain);
        var template = CMSManager.Get<VisitorTemplate>("visitor_Poet");
        for (int i = 0; i < 12; i++) Location.Current!.VisitorSpawnerInstance!.CreateVisitor(template);
        Step(0.6f);                     // new visitors begin something or other in their first half second
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.01f), calls: 20));
    }

    static float GroundDistance(Vector3 a, Vector3 b) => ((a - b) with { Y = 0 }).Length();

    static bool IsInView(Visitor visitor)
    {
        var feet = visitor.Object.Position;
        var reach = new Vector3(0.6f, 0, 0.3f);
        return MainCamera.AreBoundsVisible(new(feet - reach, feet + reach + 2.1f * Vector3.UnitY));
    }

    /// <summary>Whether the player cannot see a position by panning, so that somebody can appear there.</summary>
    static bool IsBeyondPanning(Vector3 position)
    {
        var views = ShopCameras.Current!.GetOutermostViews().SkipLast(1);       // the last one is that of the sums
        Vector2[] corners = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)];
        var limits = views.SelectMany(view => corners.Select(view.GetRay))
            .Select(ray => ray.PointAt((position.Z - ray.Origin.Z) / ray.Direction.Z).X)
            .ToList();
        return position.X < limits.Min() - 1 || position.X > limits.Max() + 1;
    }
}
