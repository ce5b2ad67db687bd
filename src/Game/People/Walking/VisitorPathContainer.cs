using Engine;

namespace Game;

/// <summary>Offers a path to visitors for as long as it is enabled. Paths are grouped by their parent object.</summary>
public sealed class VisitorPathContainer(WalkPath path) : Component
{
    static readonly Dictionary<SceneObject, List<VisitorPathContainer>> paths = [];

    /// <summary>Whether the path has steps, so that only visitors who can climb them are given it.</summary>
    public bool containsSteps;

    SceneObject? group;                         // the parent under which the path is registered

    public WalkPath myPath => path;

    /// <summary>Returns the enabled paths among an object's children, in the order of their enabling.</summary>
    public static IReadOnlyList<VisitorPathContainer> GetPathsUnder(SceneObject parent) =>
        paths.TryGetValue(parent, out var children) ? children : [];

    protected override void OnEnabled()
    {
        group = Object.Parent;
        if (group is null) return;

        paths.TryAdd(group, []);
        paths[group].Add(this);
    }

    protected override void OnDisabled()
    {
        if (group is null || !paths.TryGetValue(group, out var siblings)) return;

        siblings.Remove(this);
        if (siblings.Count == 0) paths.Remove(group);
    }
}
