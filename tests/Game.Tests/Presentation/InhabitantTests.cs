/*
 * Checks the people that the recipes put into places, without playing any frames. The first test
 * turns the place into a collision mesh, lets SpotsOf list the positions of each person, and
 * probes those with rays and spheres for ground, obstacles, other people and rain. Tell collects
 * what it finds in a shared list that is asserted at the end, so one run reports several problems
 * together. The second test projects the ends of the ways into the camera shots to make sure that
 * people appear and vanish out of sight.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Looks at everybody in every spot where they can ever be, so that no timing is left to luck.</summary>
public class InhabitantTests : GameTest
{
    const int MostPeople = 9;
    /// <summary>
    /// The window is a ratio of width to height; the step is the distance in metres between two
    /// samples of a way.
    /// </summary>
    const float WidestWindow = 2.4f, Step = 0.1f;
    const float Body = 0.24f, Umbrella = 0.6f;          // radii

    readonly List<string> faults = [];

    sealed record Spot(Inhabitant Who, Vector3 Feet, Vector3? Canopy)
    {
        /// <summary>
        /// Z is printed with its sign reversed, so feet at Z = 2 read as -2.0.
        /// </summary>
        public override string ToString() => $"somebody at {Feet.X:0.0} {Feet.Y:0.0} {-Feet.Z:0.0}";
    }

    public static MatrixTheoryData<string, string> Days =>
        new(["Harbour", "MarketSquare", "Park BandDay"], ["spring fog", "summer clear", "summer rain", "autumn clear", "autumn rain", "winter snow"]);

    [Theory]
    [MemberData(nameof(Days))]
    public void Nobody_floats_gets_wet_or_is_in_the_way(string models, string day)
    {
        var mood = ModelLibrary.Moods.CreateMood(["noon", .. day.Split(' ')]);
        string[] parts = models.Split(' ');
        World.Add(new SceneObject { Components = [new MeshCollider { Mesh = ModelLibrary.Recipes.Build(models, mood).Mesh }] });
        // Statues are left out of the checks, but the count on the next line includes them.
        var people = parts.SelectMany(part => ModelLibrary.Recipes.BuildInhabitants(part, mood)).Where(static who => who.PoseClips is not ["statue"]).Select(SpotsOf).ToList();
        Assert.InRange(parts.Sum(part => ModelLibrary.Recipes.BuildInhabitants(part, mood).Count()), 5, MostPeople);
        foreach (var (i, spots) in people.Index())
        {
            // Somebody on a way may be 0.13 m off the ground, somebody standing only 0.02 m.
            Tell(spots, "has no ground underfoot", static spot => MathF.Abs(spot.Feet.Y - GroundAt(spot.Feet)) > (spot.Who.Waypoints.Length > 0 ? 0.13f : 0.02f));
            Tell(spots, "is inside of something", static spot => !spot.Who.PoseClips.Contains("sit") && IsBlocked(spot));
            // Skipping the first i + 1 entries compares a pair once and nobody with themselves.
            // Any spot of one is held against any spot of the other, whether or not they could be
            // there at the same moment.
            Tell(spots, "meets somebody", spot => people.Skip(i + 1).Any(others => others.Exists(other => Meet(spot, other))));
            if (day.Contains("rain", StringComparison.Ordinal)) Tell(spots, "gets wet", static spot => !IsDry(spot));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("Harbour")]
    [InlineData("MarketSquare")]
    [InlineData("Park")]
    public void Ways_end_on_the_page_and_out_of_sight_unless_there_is_something_to_do(string place)
    {
        var ground = ModelLibrary.Recipes.GetGroundBounds(place);
        // A way that begins or ends at the person's own position has something to do there, so
        // that end may be in view.
        var ends = ModelLibrary.Recipes.BuildInhabitants(place, ModelLibrary.Moods.CreateMood("noon", "summer", "clear"))
            .SelectMany(static who => who.Waypoints.Take(1).Concat(who.Waypoints.TakeLast(1)).Where(end => end != who.Position)).ToList();
        Assert.NotEmpty(ends);
        foreach (var shot in ModelLibrary.Recipes.GetShots(place))
            Assert.All(ends, end =>
            {
                var seen = Vector3.Transform(end, Matrix4x4.CreateLookAtLeftHanded(shot.From, shot.To, Vector3.UnitY));
                // Dividing by 360 halves the angle while turning it into radians. With a field of
                // 40 degrees, a point 10 m ahead has the window's edge at 10 * 0.364 * 2.4 = 8.7
                // m, so it must be more than 9.3 m aside to hide the umbrella too.
                Assert.True(MathF.Abs(seen.X) - Umbrella > seen.Z * MathF.Tan(shot.FieldOfView * MathF.PI / 360) * WidestWindow, $"seen in '{shot.Name}'");
                Assert.True(ground.Overlaps(new(end, end)), "off the page");
            });
    }

    void Tell(List<Spot> spots, string fault, Predicate<Spot> isSo)
    {
        // Find stops at the first match, which keeps a long way from filling the report with the
        // same fault.
        if (spots.Find(isSo) is { } spot) faults.Add($"{spot} {fault}");
    }

    /// <summary>A way is walked in both directions, with the umbrella on the other side.</summary>
    static List<Spot> SpotsOf(Inhabitant who)
    {
        bool hasUmbrella = UmbrellaHandler.HasUmbrella(who.Model);
        if (who.Waypoints.Length == 0) return [At((who.Position, who.Rotation), 1)];
        var way = new WalkRoute(who.Waypoints);
        // A way of 2.55 m is sampled 25 times, from 0 to 2.4 m, and gives 50 spots, one per side.
        return [.. Enumerable.Range(0, (int)(way.Length / Step)).SelectMany(i => new[] { At(way.GetPoseAt(i * Step), 1), At(way.GetPoseAt(i * Step), -1) })];

        // The canopy hangs 1.65 m above the feet, shifted sideways and forwards; a side of -1
        // mirrors both shifts. Feet at 0.1 m or higher get no canopy.
        Spot At((Vector3 Feet, Quaternion Rotation) place, int side) => new(who, place.Feet,
            hasUmbrella && place.Feet.Y < 0.1f ? place.Feet + Vector3.Transform(new(0.3f * side, 1.65f, 0.15f * side), place.Rotation) * who.Scale : null);
    }

    /// <summary>
    /// The ray starts 0.3 m above the feet so that ground slightly higher than them is found as
    /// well. Without a hit, or below zero, the ground counts as 0.
    /// </summary>
    static float GroundAt(Vector3 feet) => CollisionWorld.Raycast(new(feet + new Vector3(0, 0.3f, 0), -Vector3.UnitY), out var hit) ? MathF.Max(0, hit.Point.Y) : 0;

    /// <summary>
    /// Two spheres stand for the body, from 0.26 to 0.74 m and from 0.91 to 1.39 m, so a low kerb
    /// does not block it.
    /// </summary>
    static bool IsBlocked(Spot spot) => Touches(spot.Feet + new Vector3(0, 0.5f, 0), Body) || Touches(spot.Feet + new Vector3(0, 1.15f, 0), Body)
        || spot.Canopy is { } canopy && Touches(canopy, Umbrella);

    static bool Touches(Vector3 centre, float radius) => CollisionWorld.OverlapSphere(centre, radius) is not null;

    static bool Meet(Spot one, Spot other) => Vector3.Distance(one.Feet, other.Feet) < 3 * Body
        || one.Canopy is { } a && other.Canopy is { } b && Vector3.Distance(a, b) < 2 * Umbrella;

    /// <summary>Under an umbrella, in oilskins, or under a roof.</summary>
    static bool IsDry(Spot spot) => UmbrellaHandler.HasUmbrella(spot.Who.Model)
        || spot.Who.Model.Mesh.Vertices.Exists(static vertex => vertex.PaintIndex == ModelLibrary.Moods.PaintIndexOf("classic"))
        || CollisionWorld.Raycast(new(spot.Feet + new Vector3(0, 1.5f, 0), Vector3.UnitY), out _);
}
