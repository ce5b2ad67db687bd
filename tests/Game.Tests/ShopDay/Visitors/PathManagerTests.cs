using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the choice among visitor paths, and the joining of two paths.</summary>
public class PathManagerTests : GameTest
{
    readonly PathManager paths = World.Add(new PathManager());

    [Fact]
    public void Paths_in_alternate_and_a_disabled_one_is_not_offered()
    {
        var (a, b) = (Add(paths.inPathsParent, "a"), Add(paths.inPathsParent, "b"));
        WalkPath?[] choices = [.. Enumerable.Range(0, 6).Select(_ => paths.GetInPath(allowSteps: true))];
        Assert.All(choices.Zip(choices.Skip(1)), pair => Assert.NotSame(pair.First, pair.Second));

        a.Object.Active = false;
        Assert.All(Enumerable.Range(0, 3), _ => Assert.Same(b, paths.GetInPath(allowSteps: true)));
        Assert.Null(paths.GetOutPath(allowSteps: true));
    }

    [Fact]
    public void A_visitor_who_cannot_climb_keeps_to_the_level_path()
    {
        Add(paths.inPathsParent, "stairs").Object.Get<VisitorPathContainer>()!.containsSteps = true;
        var level = Add(paths.inPathsParent, "level");
        Assert.All(Enumerable.Range(0, 5), _ => Assert.Same(level, paths.GetInPath(allowSteps: false)));
    }

    [Fact]
    public void A_visitor_who_cannot_climb_takes_the_ramp_up_and_down_where_there_is_one()
    {
        var steps = Add(paths.inPathsParent, "steps");
        var (up, down) = (Add(paths.specialPathsParent, "ramp-up"), Add(paths.specialPathsParent, "ramp-down"));
        Assert.Same(up, paths.GetInPath(allowSteps: false));
        Assert.Same(down, paths.GetOutPath(allowSteps: false));
        Assert.Same(steps, paths.GetInPath(allowSteps: true));
    }

    [Fact]
    public void A_named_path_is_sought_among_ordinary_then_special_paths_and_else_any_is_taken()
    {
        var lane = Add(paths.outPathsParent, "lane");
        Add(paths.specialPathsParent, "lane");
        var pier = Add(paths.specialPathsParent, "pier");

        Assert.Same(lane, paths.GetSpecialOutPath("lane", allowSteps: true));
        Assert.Same(pier, paths.GetSpecialOutPath("pier", allowSteps: true));
        Assert.Same(lane, paths.GetSpecialOutPath("Pier", allowSteps: true));
    }

    [Fact]
    public void Places_at_the_shelves_fill_before_any_is_shared_and_a_released_one_is_taken_next()
    {
        for (int i = 0; i < 3; i++) Add(paths.browsePathsParent, $"place {i}");
        Visitor[] visitors = [new(), new(), new()];

        WalkPath[] taken = [.. visitors.Select(visitor => paths.GetBrowsePath(visitor)!)];
        Assert.Equal(3, taken.Distinct().Count());
        Assert.True(paths.IsShopFull);

        paths.RemoveVisitorFromBrowsePath(visitors[1]);
        Assert.False(paths.IsShopFull);
        Assert.Same(taken[1], paths.GetBrowsePath(new()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_joined_path_meets_the_other_without_a_gap_or_a_kink(bool atEnd)
    {
        var other = Add(paths.inPathsParent, "other");
        other.Object.LocalPosition = new(3, 0, -2);
        other.Object.LocalAngles = new(0, 50, 0);
        var path = Add(paths.browsePathsParent, "path");
        path.Object.LocalAngles = new(0, -30, 0);
        var end = path.GetPointAtDistance(path.Length);

        if (atEnd) path.ConnectToEnd(other);
        else path.ConnectToStart(other);

        float joint = atEnd ? other.Length : 0;
        Assert.Equal(0, Vector3.Distance(other.GetPointAtDistance(joint), path.GetPointAtDistance(0)), 0.001f);
        Assert.Equal(atEnd ? 1 : -1, Vector3.Dot(HeadingAt(other, joint), HeadingAt(path, 0)), 0.01f);
        Assert.Equal(0, Vector3.Distance(end, path.GetPointAtDistance(path.Length)), 0.001f);

        static Vector3 HeadingAt(WalkPath path, float distance) =>
            Vector3.Transform(Vector3.UnitZ, path.GetRotationAtDistance(distance));
    }

    [Fact]
    public void Browse_paths_can_be_moved_to_start_at_the_entrance_with_their_handles()
    {
        var path = Add(paths.browsePathsParent, "path");
        var handle = path.Points[1] - path.Points[0];
        paths.pathOrientation.LocalPosition = new(1, 0.5f, -2);

        paths.SetBrowsePathStartPoints([path]);
        Assert.Equal(new(1, 0, -2), path.GetPointAtDistance(0));
        Assert.Equal(handle, path.Points[1] - path.Points[0]);
    }

    static WalkPath Add(SceneObject parent, string name)
    {
        var path = new WalkPath { Points = BezierPath.GetPointsThrough([new(0, 0, 0), new(0, 0, 6)]) };
        parent.Add(new SceneObject(name) { Components = [path, new VisitorPathContainer(path)] });
        return path;
    }
}
