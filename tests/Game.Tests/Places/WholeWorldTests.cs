using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Checks every set of the game in its outermost views, from the narrowest window to the widest: the ground has no
/// holes, and neither a backdrop nor a thread ends where it can be seen.
/// </summary>
public class WholeWorldTests : GameTest
{
    const float BackdropWidth = 11.5f;          // metres; a flat solid that is wider stands for something endless
    const float StageHalfWidth = 14;
    const int ProbeCount = 24;                  // rays along each border of a view

    static readonly Vector2[] windows = [new(1024, 768), new(1280, 720), new(2560, 720), new(3440, 720)];

    public WholeWorldTests() => CMSManager.BuildCMSTree().Wait();

    public static TheoryData<string> Sets =>
    [
        .. ModelLibrary.Recipes.ModelNames
            .Where(static model => model is not ("cast" or "portrait") && ModelLibrary.Recipes.GetShots(model).Any()),
    ];

    [Theory]
    [MemberData(nameof(Sets))]
    public void The_world_is_whole_in_every_view(string set)
    {
        var recipes = ModelLibrary.Recipes;
        var faults = recipes.GetShots(set).SelectMany(shot => FindFaults(recipes, set, shot)).Distinct().ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("page 20 20 paper", "hole")]
    [InlineData("page 200 60 paper\nbox teal 40 3 .1 at 0 0 -15", "ends")]
    [InlineData("page 200 60 paper\nbox ink .02 3 .02 at 0 3 -5", "thread")]
    public void A_set_that_is_too_small_is_found_out(string lines, string fault)
    {
        var recipes = ModelLibrary.LoadRecipes([("test", $"model small\nshot place from 0 5 16 to 0 2 0\n{lines}")]);
        Assert.Contains(fault, string.Concat(FindFaults(recipes, "small", recipes.GetShots("small").Single())));
    }

    static IEnumerable<string> FindFaults(ModelRecipes recipes, string set, CameraShot shot)
    {
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear").WithTag(shot.Name).WithTag(set);
        var dressing = CMSManager.GetAtomsOfType<SceneObjectContentAtom>().Where(atom => atom.IsIn(set));
        string[] models = [set, .. dressing.Select(static atom => atom.model.Name)];
        var mesh = recipes.Build(string.Join(' ', models), mood).Mesh;
        foreach (var prop in models.SelectMany(model => recipes.BuildHangingProps(model, mood)))
            mesh.Add(prop.Model.Mesh, Matrix4x4.CreateTranslation(prop.Position));

        var ground = recipes.GetGroundBounds(set);
        var solids = GetSolids(mesh).ToList();
        Bounds[] surfaces = [ground, .. solids.Select(GetBounds).Where(static box => box.Size.X > BackdropWidth / 4)];
        var views = windows.SelectMany(window => GetViews(set, shot, window)).ToList();

        return views.SelectMany(view => FindHoles(view, ground, surfaces))
            .Concat(solids.SelectMany(solid => FindLooseEnds(solid, views, IsPlace(set) ? StageHalfWidth : 0)));
    }

    static bool IsPlace(string set) => char.IsUpper(set[0]);

    /// <summary>Returns whether the player moves the view of a shot, as in a shop day but not in a cutscene.</summary>
    static bool CanPan(string set, CameraShot shot) => shot.Name == "place"
        || CMSManager.GetAtomsOfType<PlaceSet>().Any(other => other.model.Name == set && other.shot == shot.Name);

    static Viewpoint[] GetViews(string set, CameraShot shot, Vector2 window)
    {
        var camera = Diorama.CreateCamera(shot, new((int)window.X, (int)window.Y)).Get<Camera>()!;
        if (!IsPlace(set) || !CanPan(set, shot)) return [camera.Viewpoint];

        var wagon = ModelLibrary.Recipes.GetMarker(set, "wagon").Position;
        return new ShopCameras(camera, shot, wagon, PlaceSet.Of(set).CameraTemplate).GetOutermostViews();
    }

    /// <summary>Finds rays at a view's border that pass beside or in front of the ground, and meet nothing.</summary>
    static IEnumerable<string> FindHoles(Viewpoint view, Bounds ground, Bounds[] surfaces)
    {
        var border = Enumerable.Range(0, ProbeCount + 1).Select(static i => (float)i / ProbeCount)
            .SelectMany(static t => new Vector2[] { new(t, 0), new(0, t), new(1, t) });
        foreach (var ray in border.Select(view.GetRay).Where(static ray => ray.Direction.Y < 0))
        {
            var point = ray.PointAt(-ray.Origin.Y / ray.Direction.Y);
            bool isCovered = surfaces.Any(box => IsHit(box, ray));
            if (!isCovered && point.Z < ground.Max.Z) yield return $"a hole near x {point.X:0}, z {-point.Z:0}";
        }

        // The ground has no height of its own.
        static bool IsHit(Bounds box, Ray ray) =>
            float.IsFinite(box.Including(box.Min - Vector3.UnitY * 0.01f).RayEntryDistance(ray.Origin, ray.Direction));
    }

    static IEnumerable<string> FindLooseEnds(List<Vector3> solid, List<Viewpoint> views, float stageHalfWidth)
    {
        var box = GetBounds(solid);
        bool isBackdrop = box.Size.X > 1.5f * BackdropWidth || box.Size.X > BackdropWidth && box.Size.Z < 0.2f;
        if (isBackdrop && solid.Any(point => IsOnOuterEnd(point) && IsSeen(point)))
            yield return $"the solid from x {box.Min.X:0} to {box.Max.X:0} at z {-box.Centre.Z:0.0} ends in view";

        bool isThread = box.Size is { X: < 0.06f, Y: > 2, Z: < 0.06f } && box.Min.Y > 1;
        if (isThread && IsSeen(box.Max))
            yield return $"the thread at x {box.Max.X:0.0}, z {-box.Max.Z:0.0} ends in view";

        // A hill may run out on the ground, and a building on the stage may end where it likes.
        bool IsOnOuterEnd(Vector3 point) =>
            MathF.Abs(point.Y) > 0.02f
            && MathF.Abs(point.X) > stageHalfWidth
            && (point.X < 0 ? point.X - box.Min.X : box.Max.X - point.X) < 0.05f;

        bool IsSeen(Vector3 point) => views.Any(view =>
            view.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 });
    }

    /// <summary>Groups a mesh's vertex positions into the solids that its triangles connect (union-find).</summary>
    static IEnumerable<List<Vector3>> GetSolids(MeshData mesh)
    {
        Dictionary<Vector3, Vector3> parents = [];
        foreach (uint[] triangle in mesh.Indices.Chunk(3))
        {
            var root = FindRoot(mesh.Vertices[(int)triangle[0]].Position);
            foreach (uint index in triangle) parents[FindRoot(mesh.Vertices[(int)index].Position)] = root;
        }
        return parents.Keys.ToList().GroupBy(FindRoot).Select(static solid => solid.ToList());

        Vector3 FindRoot(Vector3 point)
        {
            var root = point;
            while (parents.TryGetValue(root, out var parent) && parent != root) root = parent;
            return parents[point] = root;
        }
    }

    static Bounds GetBounds(List<Vector3> points) =>
        points.Aggregate(Bounds.Empty, static (box, point) => box.Including(point));
}
