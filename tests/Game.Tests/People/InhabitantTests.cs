using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Checks background characters at every position that they can reach, whatever their timing.</summary>
public class InhabitantTests : GameTest
{
    const int MinPeople = 1, MaxPeople = 9;
    const float MaxAspect = 2.4f;
    const float SampleSpacing = 0.1f;           // metres along a route
    const float BodyRadius = 0.24f;
    const float UmbrellaRadius = 0.6f;

    readonly List<string> faults = [];

    public static MatrixTheoryData<string, string> Days => new(
        [
            "Harbour", "MarketSquare", "Park BandDay", "University UniversityLecture", "University UniversitySightseers",
            "Wrenfold WrenfoldNeighbours WrenfoldSightseers",
        ],
        ["spring fog", "summer clear", "summer rain", "autumn clear", "autumn rain", "winter snow"]);

    [Theory]
    [MemberData(nameof(Days))]
    public void Nobody_floats_gets_wet_or_collides_with_scenery_or_people(string models, string day)
    {
        var recipes = ModelLibrary.Recipes;
        var mood = ModelLibrary.Moods.CreateMood(["noon", .. day.Split(' ')]);
        World.Add(new SceneObject { Components = [new MeshCollider { Mesh = recipes.Build(models, mood).Mesh }] });

        var inhabitants = models.Split(' ').SelectMany(model => recipes.BuildInhabitants(model, mood)).ToList();
        Assert.InRange(inhabitants.Count, MinPeople, MaxPeople);

        var people = inhabitants.ConvertAll(GetSamples);
        foreach (var (i, samples) in people.Index())
        {
            var others = people.Skip(i + 1).SelectMany(static other => other).ToList();
            ReportFirst(samples, "has no ground underfoot", IsOffGround);
            ReportFirst(samples, "is inside of something", IsInsideScenery);
            ReportFirst(samples, "meets somebody", sample => others.Exists(other => Collide(sample, other)));
            if (day.Contains("rain", StringComparison.Ordinal))
                ReportFirst(samples, "gets wet", static sample => !IsDry(sample));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("Harbour")]
    [InlineData("MarketSquare")]
    [InlineData("Park")]
    public void Routes_end_on_the_ground_and_out_of_sight_unless_they_end_at_a_stop(string place)
    {
        var ground = ModelLibrary.Recipes.GetGroundBounds(place);
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear");
        var ends = ModelLibrary.Recipes.BuildInhabitants(place, mood).SelectMany(GetEndsWithoutStop).ToList();
        Assert.NotEmpty(ends);

        foreach (var shot in ModelLibrary.Recipes.GetShots(place))
        {
            var view = Matrix4x4.CreateLookAtLeftHanded(shot.From, shot.To, Vector3.UnitY);
            Assert.All(ends, end =>
            {
                var inView = Vector3.Transform(end, view);
                float halfWidth = inView.Z * MathF.Tan(shot.FieldOfView * MathF.PI / 360) * MaxAspect;
                Assert.True(MathF.Abs(inView.X) - UmbrellaRadius > halfWidth, $"seen in '{shot.Name}'");
                Assert.True(ground.Overlaps(new(end, end)), "off the page");
            });
        }

        static IEnumerable<Vector3> GetEndsWithoutStop(Inhabitant person) =>
            person.Waypoints.Take(1).Concat(person.Waypoints.TakeLast(1)).Where(end => end != person.Position);
    }

    void ReportFirst(List<Sample> samples, string fault, Predicate<Sample> hasFault)
    {
        if (samples.Find(hasFault) is { } sample) faults.Add($"{sample} {fault}");
    }

    /// <summary>Samples a character's positions. A route is walked both ways, so the umbrella changes sides.</summary>
    static List<Sample> GetSamples(Inhabitant person)
    {
        bool hasUmbrella = UmbrellaHandler.HasUmbrella(person.Model);
        if (person.Waypoints.Length == 0) return [At((person.Position, person.Rotation), 1)];

        var route = new WalkRoute(person.Waypoints);
        int count = (int)(route.Length / SampleSpacing);
        var poses = Enumerable.Range(0, count).Select(i => route.GetPoseAt(i * SampleSpacing));
        return [.. poses.SelectMany(pose => new[] { At(pose, 1), At(pose, -1) })];

        Sample At((Vector3 Feet, Quaternion Rotation) pose, int side)
        {
            bool isUmbrellaOpen = hasUmbrella && pose.Feet.Y < 0.1f;
            var toCanopy = Vector3.Transform(new(0.3f * side, 1.65f, 0.15f * side), pose.Rotation) * person.Scale;
            return new(person, pose.Feet, isUmbrellaOpen ? pose.Feet + toCanopy : null);
        }
    }

    static bool IsOffGround(Sample sample)
    {
        var down = new Ray(Above(sample, 0.3f), -Vector3.UnitY);
        float groundHeight = CollisionWorld.Raycast(down, out var hit) ? MathF.Max(0, hit.Point.Y) : 0;
        float tolerance = sample.Person.Waypoints.Length > 0 ? 0.13f : 0.02f;      // walkers climb steps as a ramp
        return MathF.Abs(sample.Feet.Y - groundHeight) > tolerance;
    }

    static bool IsInsideScenery(Sample sample)
    {
        if (sample.Person.PoseClips.Contains("sit")) return false;

        return Touches(Above(sample, 0.5f), BodyRadius)
            || Touches(Above(sample, 1.15f), BodyRadius)
            || (sample.Canopy is { } canopy && Touches(canopy, UmbrellaRadius));

        static bool Touches(Vector3 centre, float radius) => CollisionWorld.OverlapSphere(centre, radius) is not null;
    }

    static bool Collide(Sample one, Sample other) => Vector3.Distance(one.Feet, other.Feet) < 3 * BodyRadius
        || (one.Canopy is { } a && other.Canopy is { } b && Vector3.Distance(a, b) < 2 * UmbrellaRadius);

    /// <summary>Returns whether a character has an umbrella, wears yellow oilskins or is under a roof.</summary>
    static bool IsDry(Sample sample)
    {
        int oilskinPaint = ModelLibrary.Moods.PaintIndexOf("classic");
        return UmbrellaHandler.HasUmbrella(sample.Person.Model)
            || sample.Person.Model.Mesh.Vertices.Exists(vertex => vertex.PaintIndex == oilskinPaint)
            || CollisionWorld.Raycast(new(Above(sample, 1.5f), Vector3.UnitY), out _);
    }

    static Vector3 Above(Sample sample, float height) => sample.Feet + new Vector3(0, height, 0);

    /// <summary>One position that a character can be in, with the centre of the umbrella if it is open.</summary>
    sealed record Sample(Inhabitant Person, Vector3 Feet, Vector3? Canopy)
    {
        public override string ToString() => $"somebody at {Feet.X:0.0} {Feet.Y:0.0} {-Feet.Z:0.0}";
    }
}
