using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A movement module for collision avoidance on fixed paths, by prioritized route reservation: a walker claims the
/// route ahead, and brakes before ground that someone with an older claim has yet to cover. Those who queue outside the
/// shop give way to everybody who is on the way in or out.
/// </summary>
/// <remarks>
/// Nobody ever waits for a younger claim, so there is no deadlock. Nobody collides as long as the spots where claims
/// begin, the heads of the queues and the places at the shelves, lie clear of all other routes.
/// </remarks>
public sealed class RightOfWayModule(PathFollower follower) : PathFollowerModule
{
    /// <summary>The radius that a person takes up, in metres, without and with an open umbrella.</summary>
    public const float BodyRadius = 0.39f, UmbrellaRadius = 0.58f;

    const float Acceleration = 2.2f, Deceleration = 1.6f;       // metres a second squared
    const float LookAhead = 0.9f;               // metres; more than it takes to stop
    const float MinStart = 0.3f;                // metres; nobody sets off for less
    const float Overshoot = 0.02f;              // metres; braking aims past the route's end, so as to reach it
    const float StopDistance = 0.005f;
    const float ShelterHeight = 0.5f;           // on a floor this high, umbrellas have been folded

    // Both lists run from the oldest claim to the youngest.
    static readonly List<RightOfWayModule> underWay = [], queueing = [];

    RouteClaim route = null!;
    float speedLimit = float.MaxValue;

    /// <summary>The radius that a person takes up out of doors in today's weather, in metres.</summary>
    public static float OutdoorRadius =>
        WeatherManager.todaysWeather is Weather.Rain or Weather.Storm ? UmbrellaRadius : BodyRadius;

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

    /// <summary>Whether the walker has waited longest of those who are at the head of a queue, or nearly.</summary>
    public bool IsNextInLine => queueing.Find(static walker => walker.route.Remaining <= LookAhead) == this;

    PathFollower Follower => follower;

    /// <summary>
    /// Joins the queue on the follower's path. The follower is set back along the path if it is not behind everybody
    /// who is there already.
    /// </summary>
    /// <param name="head">The distance along the path at which the first in the queue waits.</param>
    public void JoinQueue(float head)
    {
        var path = follower.Path!;
        float start = MathF.Min(follower.DistanceTraveled, head);
        foreach (var other in underWay.Concat(queueing).Where(other => other.Follower.Path == path))
            start = MathF.Min(start, other.Follower.DistanceTraveled - 2 * OutdoorRadius - LookAhead);

        start = MathF.Max(start, 0);
        follower.SetPath(path, start);
        Enter(queueing, new(static _ => OutdoorRadius, new RouteLeg(path, start, head)));
    }

    /// <summary>Replaces the walker's claim with the youngest one, for a route that begins where they are.</summary>
    public void Claim(params RouteLeg[] legs) => Enter(underWay, new(GetRadiusAt, legs));

    public override float AdjustSpeed(float speed) => MathF.Min(speed, speedLimit);

    protected override void OnUpdate()
    {
        if (route is null || IsStanding || Clock.Delta == 0) return;

        route.MoveTo(follower.Path!, follower.DistanceTraveled);
        float free = GetFreeDistance();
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

    static float GetRadiusAt(Vector3 point)
    {
        bool isSheltered = OutdoorRadius == BodyRadius
            || (FloorRaycaster.Raycast(point, out var floor) && floor.Y > ShelterHeight);
        return isSheltered ? BodyRadius : OutdoorRadius;
    }

    /// <summary>Returns how far ahead, up to the look-ahead, nobody with the right of way has a claim.</summary>
    float GetFreeDistance()
    {
        float free = LookAhead;
        foreach (var other in underWay)
        {
            if (other == this) return free;
            free = route.GetFreeDistance(other.route, free);
        }
        foreach (var other in queueing)
        {
            if (other == this) break;
            free = route.GetFreeDistance(other.route, free);
        }
        return free;
    }

    void Enter(List<RightOfWayModule> rank, RouteClaim claim)
    {
        GiveUpClaim();
        route = claim;
        rank.Add(this);
    }

    void GiveUpClaim()
    {
        underWay.Remove(this);
        queueing.Remove(this);
    }
}
