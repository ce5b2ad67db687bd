using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class BezierPathTests : EngineTest
{
    const float Round = 0.5523f;                // draws a quarter of a circle of radius 1

    readonly BezierPath path = new() { Points = [new(0, 0, 0), new(0, 0, 2 * Round), new(2 - 2 * Round, 0, 2), new(2, 0, 2), new(3, 0, 2), new(4, 0, 2), new(5, 0, 2)] };

    [Fact]
    public void A_way_is_walked_by_its_length()
    {
        World.Add(new SceneObject { Components = [path] });
        float bend = MathF.PI;                                          // a quarter of a circle of radius 2
        Assert.Equal(bend + 3, path.Length, 2);
        Near(new(2 - MathF.Sqrt(2), 0, MathF.Sqrt(2)), path.PointAt(bend / 2));
        Near(new(0, 45, 0), path.RotationAt(bend / 2).ToDegrees(), 0.5f);
        Near(new(3, 0, 2), path.PointAt(bend + 1));
        Near(new(0, 0, 0), path.PointAt(-1));
        Near(new(5, 0, 2), path.PointAt(100));
    }

    [Fact]
    public void It_follows_its_object_level_and_by_the_heading_only()
    {
        var ground = World.Add(new SceneObject { LocalPosition = new(10, 5, 0), LocalAngles = new(30, 90, 0), LocalScale = new(1, 2, 1), Components = [path] });
        Near(new(14, 0, -10), path.PointAt(100));
        Near(new(5, 0, 2), path.ToLocal(path.ToWorld(new(5, 1, 2))));
        ground.LocalPosition = default;
        Near(new(4, 0, -10), path.PointAt(100));
        path.Points[^1] = new(6, 0, 2);
        path.MarkChanged();
        Near(new(4, 0, -12), path.PointAt(100));
    }

    static void Near(Vector3 expected, Vector3 actual, float by = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) < by, $"{expected} is not {actual}");
}
