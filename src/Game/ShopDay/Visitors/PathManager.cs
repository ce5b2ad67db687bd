using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The parent of a place's visitor paths, which chooses among them: the way in and out by alternation or by name, and
/// the shelf to which a visitor goes by least use.
/// </summary>
public sealed class PathManager : SceneObject
{
    /// <summary>The special paths up and down the ramp, for visitors who cannot climb steps.</summary>
    public const string UpRamp = "ramp-up", DownRamp = "ramp-down";

    readonly Dictionary<Visitor, WalkPath> browsingVisitors = [];       // with the path to the shelf of each
    VisitorPathContainer? lastInPath, lastOutPath;

    public PathManager() : base("paths") =>
        Children = [inPathsParent, outPathsParent, browsePathsParent, specialPathsParent, pathOrientation];

    public SceneObject inPathsParent { get; } = new("InPaths");
    public SceneObject outPathsParent { get; } = new("OutPaths");
    public SceneObject browsePathsParent { get; } = new("BrowsePaths");

    /// <summary>The parent of the paths that are taken only by visitors who ask for them by name.</summary>
    public SceneObject specialPathsParent { get; } = new("SpecialPaths");

    /// <summary>The point at the shop's entrance at which the paths to the shelves start.</summary>
    public SceneObject pathOrientation { get; } = new("browse start");

    public IReadOnlyList<VisitorPathContainer> inPaths => VisitorPathContainer.GetPathsUnder(inPathsParent);
    public IReadOnlyList<VisitorPathContainer> outPaths => VisitorPathContainer.GetPathsUnder(outPathsParent);
    public IReadOnlyList<VisitorPathContainer> browsePaths => VisitorPathContainer.GetPathsUnder(browsePathsParent);
    public IReadOnlyList<VisitorPathContainer> specialPaths => VisitorPathContainer.GetPathsUnder(specialPathsParent);

    /// <summary>Whether a visitor who cannot climb steps gets into the shop and out again.</summary>
    public bool HasRamp =>
        GetPathWithName(UpRamp, specialPaths, out _) && GetPathWithName(DownRamp, specialPaths, out _);

    public Vector3 BrowseStartPosition => pathOrientation.Position;

    /// <summary>Whether the shop has places at the shelves, and a visitor is using every one of them.</summary>
    public bool IsShopFull
    {
        get
        {
            for (int i = 0; i < browsePaths.Count; i++)
            {
                if (!browsingVisitors.ContainsValue(browsePaths[i].myPath)) return false;
            }
            return browsePaths.Count > 0;
        }
    }

    /// <summary>
    /// Picks a random path other than the previous choice. If no other qualifies, the previous choice is returned
    /// again; without any paths, null.
    /// </summary>
    public static WalkPath? GetPathAlternating(
        IReadOnlyList<VisitorPathContainer> paths, bool allowSteps, ref VisitorPathContainer? last)
    {
        if (paths.Count == 0) return null;

        var candidates = paths.Where(path => path.Object.IsActiveInWorld && (allowSteps || !path.containsSteps));
        last = Cards.RandomEntryWithout(candidates, last) ?? last;
        return last?.myPath;
    }

    /// <summary>Finds the first of some paths whose object has exactly the given name.</summary>
    public static bool GetPathWithName(
        string name, IEnumerable<VisitorPathContainer> paths, [NotNullWhen(true)] out WalkPath? path)
    {
        path = paths.FirstOrDefault(candidate => candidate.Object.Name == name)?.myPath;
        return path is not null;
    }

    /// <summary>Returns the next ordinary path in, or without steps the one up the ramp if there is one.</summary>
    public WalkPath? GetInPath(bool allowSteps) => !allowSteps && GetPathWithName(UpRamp, specialPaths, out var ramp)
        ? ramp
        : GetPathAlternating(inPaths, allowSteps, ref lastInPath);

    /// <summary>Returns the next ordinary path out, or without steps the one down the ramp if there is one.</summary>
    public WalkPath? GetOutPath(bool allowSteps) => !allowSteps && GetPathWithName(DownRamp, specialPaths, out var ramp)
        ? ramp
        : GetPathAlternating(outPaths, allowSteps, ref lastOutPath);

    /// <summary>Returns the path in or the special path of a name, or else the next ordinary path in.</summary>
    public WalkPath? GetSpecialInPath(string name, bool allowSteps) =>
        GetPathWithName(name, inPaths.Concat(specialPaths), out var path) ? path : GetInPath(allowSteps);

    /// <summary>Returns the path out or the special path of a name, or else the next ordinary path out.</summary>
    public WalkPath? GetSpecialOutPath(string name, bool allowSteps) =>
        GetPathWithName(name, outPaths.Concat(specialPaths), out var path) ? path : GetOutPath(allowSteps);

    /// <summary>
    /// Chooses the shelf to which a visitor goes: a random one of those with the fewest visitors. Returns the path
    /// there, which counts as used until the visitor is removed from it.
    /// </summary>
    public WalkPath? GetBrowsePath(Visitor visitor)
    {
        if (browsePaths.Count == 0) return null;

        int leastUse = browsePaths.Min(CountUsers);
        var path = Cards.RandomEntry([.. browsePaths.Where(candidate => CountUsers(candidate) == leastUse)])!.myPath;
        browsingVisitors[visitor] = path;
        return path;
    }

    /// <summary>Frees a visitor's place at a shelf for the next one.</summary>
    public void RemoveVisitorFromBrowsePath(Visitor visitor) => browsingVisitors.Remove(visitor);

    /// <summary>Moves the first anchor of each path to the shop's entrance.</summary>
    public void SetBrowsePathStartPoints(IEnumerable<WalkPath> paths)
    {
        foreach (var path in paths) path.SetFirstPointWithControlPoint(path.ToLocal(BrowseStartPosition));
    }

    /// <summary>Returns how far a path to the shop runs before it comes near any other ordinary path in.</summary>
    /// <param name="clearance">What counts as near, in metres.</param>
    public float GetDistanceToMerge(WalkPath path, float clearance)
    {
        var route = new RouteClaim(new RouteLeg(path, 0, path.Length));
        float distance = route.Length;
        foreach (var other in inPaths.Select(static container => container.myPath).Where(other => other != path))
            distance = route.GetFreeDistance(new(new RouteLeg(other, 0, other.Length)), clearance, distance);
        return distance;
    }

    int CountUsers(VisitorPathContainer path) => browsingVisitors.Values.Count(used => used == path.myPath);
}
