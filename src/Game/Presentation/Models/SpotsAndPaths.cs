using Engine;

namespace Game;

/// <summary>
/// Creates the objects of a place that have no shape of their own: its empty spots, and the paths that lead anywhere.
/// Components are attached to them, or refer to them by name.
/// </summary>
static class SpotsAndPaths
{
    public static IEnumerable<SceneObject> Create(string model, Mood mood)
    {
        foreach (var (name, marker) in ModelLibrary.Recipes.GetPlacements(model, "spot", mood))
        {
            var spot = new SceneObject(name) { LocalPosition = marker.Position, LocalRotation = marker.Rotation };
            ComponentSet.AddTo(spot, name);
            yield return spot;
        }

        foreach (var recipe in ModelLibrary.Recipes.GetPaths(model, PathKind.Free))
        {
            var path = new WalkPath { Points = BezierPath.GetPointsThrough(recipe.Waypoints) };
            yield return new(recipe.Name) { Components = [path] };
        }
    }
}
