using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// All that visitors need in a place: their paths, the floors under their feet and their spawner. It is built from the
/// recipes of the place and of the wagon, and belongs at the world's origin.
/// </summary>
public sealed class VisitorGrounds : SceneObject
{
    const string WagonModel = "wagon";
    const float GroundSize = 200;               // metres; wider than any place
    const float PaceBlendWidth = 0.5f;          // metres around a speed zone in which the speed changes gradually

    /// <param name="place">The name of the place's model recipe.</param>
    public VisitorGrounds(string place) : base("visitor grounds")
    {
        var (position, rotation) = ModelLibrary.Recipes.GetMarker(place, WagonModel);
        var wagon = Add(new SceneObject("wagon floor") { LocalPosition = position, LocalRotation = rotation });
        AddFloors(place, wagon);
        AddPaths(place, wagon.LocalToWorld);
        Add(Paths);

        Spawner.visitorBoostProperty = CMSManager.Get<BoostableProperty>("property_Visitors");
        Add(new SceneObject("visitors") { Components = [Spawner] });
    }

    public PathManager Paths { get; } = new();
    public VisitorSpawner Spawner { get; } = new();

    static BoxCollider CreateBox(Bounds box, bool isTrigger = false) =>
        new() { Centre = box.Centre, Size = box.Size, IsTrigger = isTrigger };

    static SceneObject CreatePaceZone(Bounds box, float factor)
    {
        var margin = new Vector3(PaceBlendWidth);
        var softZone = CreateBox(new(box.Min - margin, box.Max + margin), isTrigger: true);
        var deadZone = CreateBox(box, isTrigger: true);
        var area = new BoostArea { softZone = softZone, speedModifier = factor, deadZone = deadZone };
        return new("pace zone") { Components = [softZone, deadZone, area] };
    }

    static SceneObject CreateSlope(Vector3 size, Marker place) => new("slope")
    {
        Layer = FloorRaycaster.FloorLayer,
        LocalPosition = place.Position,
        LocalRotation = place.Rotation,
        Components = [new BoxCollider { Centre = new(0, size.Y / 2, 0), Size = size }, CreateStepSource(WagonModel)],
    };

    static void AddPath(SceneObject parent, RecipePath recipe, Vector3[] waypoints)
    {
        var path = new WalkPath { Points = BezierPath.GetPointsThrough(waypoints) };
        var container = new VisitorPathContainer(path) { containsSteps = recipe.ContainsSteps };
        parent.Add(new SceneObject(recipe.Name) { Components = [path, container] });
    }

    static RecipePath[] RequirePaths(string model, PathKind kind)
    {
        RecipePath[] paths = [.. ModelLibrary.Recipes.GetPaths(model, kind)];
        if (paths.Length > 0) return paths;
        throw new ContentError($"the model '{model}' needs a 'path {kind.ToString().ToLowerInvariant()}'");
    }

    static FootStepSource CreateStepSource(string model) => new(ModelLibrary.Recipes.GetFootstepSound(model));

    void AddFloors(string place, SceneObject wagon)
    {
        var ground = new BoxCollider { Centre = new(0, -0.5f, 0), Size = new(GroundSize, 1, GroundSize) };
        Add(new SceneObject("ground floor")
        {
            Layer = FloorRaycaster.FloorLayer, Components = [ground, CreateStepSource(place)],
        });

        wagon.Layer = FloorRaycaster.FloorLayer;
        wagon.Add(CreateStepSource(WagonModel));
        var sheltered = Bounds.Empty;
        foreach (var box in ModelLibrary.Recipes.GetFloors(WagonModel))
        {
            wagon.Add(CreateBox(box));
            sheltered = sheltered.Including(box);
        }
        wagon.Add(UmbrellaBodyPart.CreateShelter(sheltered));

        foreach (var (size, slope) in ModelLibrary.Recipes.GetSlopes(WagonModel)) wagon.Add(CreateSlope(size, slope));

        foreach (var (box, factor) in ModelLibrary.Recipes.GetPaceZones(WagonModel))
            wagon.Add(CreatePaceZone(box, factor));
        foreach (var (box, factor) in ModelLibrary.Recipes.GetPaceZones(place)) Add(CreatePaceZone(box, factor));
    }

    void AddPaths(string place, Matrix4x4 wagonToWorld)
    {
        var entrance = ToWorld(RequirePaths(WagonModel, PathKind.Entrance)[0]);
        var exit = ToWorld(RequirePaths(WagonModel, PathKind.Exit)[0]);

        foreach (var path in RequirePaths(place, PathKind.In))
            AddPath(Paths.inPathsParent, path, [.. path.Waypoints, .. entrance]);
        foreach (var path in RequirePaths(place, PathKind.Out))
            AddPath(Paths.outPathsParent, path, [.. exit, .. path.Waypoints]);
        foreach (var path in ModelLibrary.Recipes.GetPaths(place, PathKind.Special))
            AddPath(Paths.specialPathsParent, path, path.Waypoints);

        Paths.pathOrientation.LocalPosition = (entrance[^1] + exit[0]) / 2;
        foreach (var path in RequirePaths(WagonModel, PathKind.Browse))
            AddPath(Paths.browsePathsParent, path, [Paths.BrowseStartPosition, .. ToWorld(path)]);

        Vector3[] ToWorld(RecipePath path) =>
            [.. path.Waypoints.Select(point => Vector3.Transform(point, wagonToWorld))];
    }
}
