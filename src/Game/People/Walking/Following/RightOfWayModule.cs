using Engine;

namespace Game;

/// <summary>
/// A movement module for collision avoidance on fixed paths, by prioritized route reservation: a walker claims the
/// route ahead, and brakes before ground that someone of higher priority has yet to cover. Whoever has been let into
/// the shop or is leaving it comes first, by the age of the claim, and then the queue in its order.
/// </summary>
/// <remarks>
/// Nobody ever waits for someone of lower priority, so there is no deadlock. Nobody collides as long as the spots where
/// people wait for a new claim, which are the queue and the places at the shelves, lie clear of all other routes.
/// </remarks>
public sealed class RightOfWayModule(PathFollower follower) : PathFollowerModule
{
    /// <summary>The least distance between two people in metres, and between two umbrellas in single file.</summary>
    public const float BodyClearance = 0.78f, UmbrellaClearance = 1.16f;

    const float Acceleration = 4, Deceleration = 3.5f;          // metres a second squared
    const float LookAhead = 0.9f;               // metres; more than it takes to stop
    const float MinStart = 0.15f;               // metres; nobody sets off for less
    const float Overshoot = 0.02f;              // metres; braking aims past the route's end, so as to reach it
    const float StopDistance = 0.005f;

    // Both lists run from the highest priority to the lowest.
    static readonly List<RightOfWayModule> underWay = [], queue = [];

    RouteClaim? route;
    float speedLimit = float.MaxValue;

    /// <summary>The distance that people in single file keep out of doors in today's weather, in metres.</summary>
    public static float OutdoorClearance =>
        WeatherManager.todaysWeather.IsWet() ? UmbrellaClearance : BodyClearance;

    /// <summary>Whether the walker stays on the spot of their own accord. The claim is kept meanwhile.</summary>
    public bool IsStanding
    {
        get;
        set
        {
            field = value;
            if (value) speedLimit = 0;
        }
    }

    /// <summary>Whether the walker has come out of the shop, and may have an umbrella up again.</summary>
    public bool IsWalkingAway { get; set; }

    /// <summary>Whether the walker is the first in the queue, and at the shop's door or about to be.</summary>
    public bool IsNextInLine => queue.Count > 0 && queue[0] == this && route!.Remaining <= LookAhead;

    PathFollower Follower => follower;

    /// <summary>
    /// Claims the rest of the follower's path as a member of the queue, behind all who are nearer to the door. The
    /// follower is first set back along the path if it is not behind everybody else who is on it.
    /// </summary>
    /// <param name="latestStart">The distance along the path beyond which the walker would be in others' way.</param>
    public void JoinQueue(float latestStart)
    {
        var path = follower.Path!;
        float start = MathF.Min(follower.DistanceTraveled, latestStart - LookAhead);
        foreach (var other in queue.Where(other => other.Follower.Path == path))
            start = MathF.Min(start, other.Follower.DistanceTraveled - OutdoorClearance - LookAhead);

        start = MathF.Max(start, 0);
        follower.SetPath(path, start);
        route = new(new RouteLeg(path, start, path.Length));

        int ahead = queue.FindLastIndex(other => other.Follower.Path == path || other.route!.Remaining <= route.Length);
        queue.Insert(ahead + 1, this);
    }

    /// <summary>Replaces the walker's claim with the youngest one, for a route that begins where they are.</summary>
    public void Claim(params RouteLeg[] legs)
    {
        GiveUpClaim();
        route = new(legs);
        underWay.Add(this);
    }

    public override float AdjustSpeed(float speed) => MathF.Min(speed, speedLimit);

    protected override void OnUpdate()
    {
        if (route is null || Clock.Delta == 0) return;

        route.MoveTo(follower.Path!, follower.DistanceTraveled);
        if (IsStanding) return;

        float free = GetFreeDistance(route);
        if (speedLimit == 0 && free < MinStart) return;

        free = MathF.Min(free, route.Remaining + Overshoot);
        if (free < StopDistance)
        {
            speedLimit = 0;
            return;
        }

        float accelerated = MathF.Min(speedLimit + Acceleration * Clock.Delta, follower.Speed);
        float brakingLimit = MathF.Min(MathF.Sqrt(2 * Deceleration * free), free / Clock.Delta);
        speedLimit = MathF.Min(accelerated, brakingLimit);
    }

    protected override void OnDisabled() => GiveUpClaim();

    /// <summary>Returns how far ahead, up to the look-ahead, nobody of higher priority has a claim.</summary>
    float GetFreeDistance(RouteClaim own)
    {
        float free = LookAhead;
        foreach (var other in underWay)
        {
            if (other == this) return free;

            // Those who meet carry their umbrellas on opposite sides, so only those who follow need more room.
            float clearance = IsWalkingAway && other.IsWalkingAway ? OutdoorClearance : BodyClearance;
            free = own.GetFreeDistance(other.route!, clearance, free);
        }
        foreach (var other in queue)
        {
            if (other == this) break;
            free = own.GetFreeDistance(other.route!, OutdoorClearance, free);
        }
        return free;
    }

    void GiveUpClaim()
    {
        underWay.Remove(this);
        queue.Remove(this);
    }
}
