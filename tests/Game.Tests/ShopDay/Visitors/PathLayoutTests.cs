using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests that the visitors' paths in every place keep clear of all that is built or stands there, that the open doors
/// hide nobody, and that nobody stands where the player may put things.
/// </summary>
public sealed class PathLayoutTests : IDisposable
{
    const float BodyRadius = 0.3f, BodyHeight = 1.7f;
    const float UmbrellaRadius = 0.58f, UmbrellaBottom = 1.7f, UmbrellaTop = 2.1f;
    const float StrideHeight = 0.12f;           // what is lower can be walked over
    const float WagonFloor = 0.59f;

    /// <summary>The largest things for the floor and for outside, as boxes in wagon space.</summary>
    static readonly Bounds[] things =
    [
        new(new(-2.43f, 0, -0.05f), new(-1.53f, 2, 0.75f)), new(new(1.53f, 0, -0.05f), new(2.43f, 2, 0.75f)),
        new(new(-2.93f, 0, -3.4f), new(-1.37f, 2, -2.5f)), new(new(1.17f, 0, -3.4f), new(2.73f, 2, -2.5f)),
    ];

    static readonly string[][] moods =
    [
        ["spring", "clear"], ["spring", "rain"], ["summer", "clear"], ["autumn", "clear"], ["autumn", "rain"],
        ["winter", "snow"],
    ];

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);

    /// <summary>Every scene of a shop day, with each model that it can be built from.</summary>
    static IEnumerable<(string Scene, string Model)> Places => GameScenes.Places.Select(static scene => (scene, scene))
        .Union(CMSManager.GetAtomsOfType<PlaceSet>().Select(static set => (set.sceneName.Address, set.model.Name)));

    public void Dispose() => game.Dispose();

    [Fact]
    public void No_path_touches_scenery_feast_dressing_or_extras_in_any_season()
    {
        var problems = new SortedSet<string>();
        foreach (var (scene, place) in Places)
        {
            var grounds = World.Add(new VisitorGrounds(place));
            var footsteps = GetFootsteps(grounds);
            foreach (string model in GetModels(scene, place))
            {
                foreach (string[] tags in moods)
                {
                    var mood = CreateMood(place, tags);
                    bool rains = tags[1] == "rain";
                    var mesh = ModelLibrary.Recipes.Build(model, mood).Mesh;
                    if (FindContact(mesh, Matrix4x4.Identity, footsteps, rains) is { } contact)
                        problems.Add($"{model} in {place}, {tags[0]} {tags[1]}: scenery at {Describe(contact)}");
                    if (FindExtra(model, mood, footsteps, rains) is { } extra)
                        problems.Add($"{model} in {place}, {tags[0]} {tags[1]}: an extra at {Describe(extra)}");
                }
            }
            grounds.Destroy();
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void The_open_doors_hide_nobody_in_any_season()
    {
        var recipes = ModelLibrary.Recipes;
        var mesh = recipes.Build("doors-open", ModelLibrary.Moods.CreateMood("noon")).Mesh;
        var problems = new SortedSet<string>();
        foreach (var (scene, place) in Places)
        {
            var (position, rotation) = recipes.GetMarker(place, "wagon");
            var doors = new MeshCollider { Mesh = mesh };
            World.Add(new SceneObject { LocalPosition = position, LocalRotation = rotation, Components = [doors] });
            var camera = recipes.GetShots(place).First(static shot => shot.Name == "place").From;

            foreach (string model in GetModels(scene, place))
            {
                foreach (string[] tags in moods)
                {
                    var mood = CreateMood(place, tags);
                    foreach (var hidden in GetStanding(model, mood).Where(feet => Hides(doors, feet, camera)))
                        problems.Add($"{model} in {place}, {tags[0]} {tags[1]}: somebody at {Describe(hidden)}");
                }
            }
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void No_path_touches_the_wagon_or_the_room_that_is_kept_for_its_things()
    {
        var wagon = ModelLibrary.Recipes.Build("shop", ModelLibrary.Moods.CreateMood("noon", "summer", "clear")).Mesh;

        foreach (var (_, place) in Places)
        {
            var grounds = World.Add(new VisitorGrounds(place));
            var (position, rotation) = ModelLibrary.Recipes.GetMarker(place, "wagon");
            var toWorld = Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
            var footsteps = GetFootsteps(grounds);
            Assert.Null(FindContact(wagon, toWorld, footsteps, rains: false, ignoredHeight: WagonFloor + 0.02f));

            foreach (var step in footsteps)
            {
                float nearest = GetDistanceFromThings(place, step);
                Assert.True(nearest > BodyRadius - 0.02f, $"{place}: {nearest} m from a thing at {Describe(step)}");
            }
            grounds.Destroy();
        }
    }

    [Fact]
    public void Nobody_stands_in_the_room_that_is_kept_for_the_wagons_things_in_any_season()
    {
        var problems = new SortedSet<string>();
        foreach (var (scene, place) in Places)
        {
            foreach (string model in GetModels(scene, place))
            {
                foreach (string[] tags in moods)
                {
                    foreach (var feet in GetStanding(model, CreateMood(place, tags)))
                    {
                        if (GetDistanceFromThings(place, feet) < BodyRadius)
                            problems.Add($"{model} in {place}, {tags[0]} {tags[1]}: somebody at {Describe(feet)}");
                    }
                }
            }
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void Nobody_on_the_way_out_comes_near_a_queue()
    {
        foreach (var (_, place) in Places)
        {
            var grounds = World.Add(new VisitorGrounds(place));
            var paths = grounds.Paths;
            foreach (var path in paths.browsePaths) path.myPath.ConnectToStart(paths.outPaths[0].myPath);

            var waysOut = paths.outPaths.Concat(paths.browsePaths).SelectMany(static path => path.myPath.Samples);
            var queues = paths.inPaths.SelectMany(static path => path.myPath.Samples).ToList();
            float nearest = waysOut.Min(leaving => queues.Min(waiting => Vector3.Distance(leaving, waiting)));
            Assert.True(nearest > RightOfWayModule.BodyClearance, $"{place}: {nearest} m");
            grounds.Destroy();
        }
    }

    [Fact]
    public void The_floor_under_the_paths_is_the_wagon_as_it_is_drawn()
    {
        var grounds = World.Add(new VisitorGrounds("Harbour"));
        var (position, rotation) = ModelLibrary.Recipes.GetMarker("Harbour", "wagon");
        var mesh = ModelLibrary.Recipes.Build("wagon", ModelLibrary.Moods.CreateMood("noon", "summer", "clear")).Mesh;
        var drawn = new MeshCollider { Mesh = mesh };
        World.Add(new SceneObject { LocalPosition = position, LocalRotation = rotation, Components = [drawn] });

        var footsteps = GetFootsteps(grounds);
        int heights = footsteps.DistinctBy(static step => MathF.Round(step.Y * 100)).Count();
        Assert.True(heights > 30, "the steps have six heights, and the ramp all between them");
        foreach (var step in footsteps)
        {
            var ray = new Ray(step + Vector3.UnitY, -Vector3.UnitY);
            Assert.Equal(drawn.Raycast(ray, 2, out var hit) ? hit.Point.Y : 0, step.Y, 0.02f);
        }
    }

    /// <summary>Returns where people stand in a model, or may be put by other content.</summary>
    static IEnumerable<Vector3> GetStanding(string model, Mood mood) =>
    [
        .. ModelLibrary.Recipes.BuildInhabitants(model, mood).Select(static person => person.Position),
        .. ModelLibrary.Recipes.GetPlacements(model, "spot", mood).Select(static spot => spot.Marker.Position),
    ];

    /// <summary>Returns how far a point of a place is from the nearest room that is kept for the wagon's things.</summary>
    static float GetDistanceFromThings(string place, Vector3 point)
    {
        var (position, rotation) = ModelLibrary.Recipes.GetMarker(place, "wagon");
        var local = Vector3.Transform(point - position, Quaternion.Inverse(rotation));
        return things.Min(box => Vector3.Distance(local, Vector3.Clamp(local, box.Min, box.Max)));
    }

    /// <summary>Returns the model of a place, and those of all that comes and goes there.</summary>
    static IEnumerable<string> GetModels(string scene, string place) =>
        CMSManager.GetAtomsOfType<SceneObjectContentAtom>()
            .Where(prop => prop.IsIn(scene) && !ExcludeEachOther(prop, place))
            .Select(static prop => prop.model.Name)
            .Prepend(place);

    static Mood CreateMood(string place, string[] tags) =>
        ModelLibrary.Moods.CreateMood(["noon", .. tags]).WithTag("place").WithTag(place);

    /// <summary>Returns whether doors are in front of somebody's head or legs, as the camera sees them.</summary>
    static bool Hides(MeshCollider doors, Vector3 feet, Vector3 camera)
    {
        Vector3[] body = [new(-BodyRadius, 1.1f, 0), new(BodyRadius, 1.1f, 0), new(0, 0.1f, 0)];
        return Array.Exists(body, part =>
        {
            var way = feet + part - camera;
            return doors.Raycast(new(camera, Vector3.Normalize(way)), way.Length(), out _);
        });
    }

    /// <summary>
    /// Returns whether a prop needs a flag of the story with which its scene no longer has a model, or the other way
    /// round: what belongs to the village of Wrenfold never stands at the fold.
    /// </summary>
    static bool ExcludeEachOther(SceneObjectContentAtom prop, string place)
    {
        var ofProp = prop.conditional.condition.FindAll<OccuredCondition>();
        var ofPlace = CMSManager.GetAtomsOfType<PlaceSet>().Where(set => set.model.Name == place)
            .SelectMany(static set => set.conditional.condition.FindAll<OccuredCondition>());
        return ofPlace.Any(one => ofProp.Any(other =>
            (one.conditionName.Key, one.Not) == (other.conditionName.Key, !other.Not)));
    }

    static string Describe(Vector3 point) => FormattableString.Invariant($"{point.X:0.0} {point.Y:0.0} {-point.Z:0.0}");

    /// <summary>Returns points on the floor along all paths, and along every way to and from the shelves.</summary>
    static List<Vector3> GetFootsteps(VisitorGrounds grounds)
    {
        var paths = grounds.Paths;
        var ways = paths.inPaths.Concat(paths.outPaths).Concat(paths.specialPaths);
        var points = ways.SelectMany(static path => path.myPath.Samples).ToList();
        foreach (var path in paths.browsePaths.Select(static path => path.myPath))
        {
            path.ConnectToEnd(paths.inPaths[0].myPath);
            points.AddRange(path.Samples);
            path.ConnectToStart(paths.outPaths[0].myPath);
            points.AddRange(path.Samples);
            path.ConnectToStart(paths.GetOutPath(allowSteps: false)!);
            points.AddRange(path.Samples);
        }
        return points.ConvertAll(new FloorFollowerModule { layerMask = FloorRaycaster.FloorLayerMask }.AdjustPosition);
    }

    /// <summary>Returns a point on an edge of a mesh that a visitor would touch, or null.</summary>
    static Vector3? FindContact(
        MeshData mesh, Matrix4x4 toWorld, List<Vector3> footsteps, bool rains, float ignoredHeight = StrideHeight)
    {
        var byMetre = footsteps.ToLookup(static step => (int)MathF.Round(step.X));
        float front = footsteps.Max(static step => step.Z) + UmbrellaRadius;

        for (int i = 0; i < mesh.Indices.Count; i++)
        {
            var from = GetCorner(i);
            var to = GetCorner(i % 3 == 2 ? i - 2 : i + 1);
            bool isOutOfReach = MathF.Min(from.Z, to.Z) > front || MathF.Max(from.Y, to.Y) < ignoredHeight
                || MathF.Min(from.Y, to.Y) > WagonFloor + BodyHeight;
            if (isOutOfReach) continue;

            int count = (int)(Vector3.Distance(from, to) / 0.1f) + 1;
            for (int k = 0; k < count; k++)
            {
                var point = Vector3.Lerp(from, to, (float)k / count);
                if (point.Y < ignoredHeight) continue;

                for (int metre = (int)MathF.Round(point.X) - 1; metre <= MathF.Round(point.X) + 1; metre++)
                {
                    if (byMetre[metre].Any(step => Touches(step, point, rains))) return point;
                }
            }
        }
        return null;

        Vector3 GetCorner(int index) => Vector3.Transform(mesh.Vertices[(int)mesh.Indices[index]].Position, toWorld);
    }

    static bool Touches(Vector3 footstep, Vector3 point, bool rains)
    {
        float height = point.Y - footstep.Y;
        float distance = ((point - footstep) with { Y = 0 }).Length();
        bool hitsUmbrella = rains && footstep.Y == 0 && height is > UmbrellaBottom and < UmbrellaTop;
        return hitsUmbrella ? distance < UmbrellaRadius : height is > 0 and < BodyHeight && distance < BodyRadius;
    }

    /// <summary>Returns a point at which an extra stands or walks too near a path, or null.</summary>
    static Vector3? FindExtra(string model, Mood mood, List<Vector3> footsteps, bool rains)
    {
        float clearance = rains ? RightOfWayModule.UmbrellaClearance : RightOfWayModule.BodyClearance;
        foreach (var extra in ModelLibrary.Recipes.BuildInhabitants(model, mood))
        {
            var route = new WalkPath();
            _ = new SceneObject { Components = [route] };
            if (extra.Waypoints.Length > 0) route.Points.AddRange(BezierPath.GetPointsThrough(extra.Waypoints));

            foreach (var point in route.Samples.DefaultIfEmpty(extra.Position))
            {
                if (footsteps.Exists(step => ((step - point) with { Y = 0 }).Length() < clearance)) return point;
            }
        }
        return null;
    }
}
