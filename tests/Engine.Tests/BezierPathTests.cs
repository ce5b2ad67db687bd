using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests sampling Bezier paths by arc length.</summary>
public class BezierPathTests : EngineTest
{
    const float Kappa = 0.5523f;                // the handle length that approximates a quarter of the unit circle

    readonly BezierPath path = new()
    {
        Points =
        [
            new(0, 0, 0), new(0, 0, 2 * Kappa), new(2 - 2 * Kappa, 0, 2),
            new(2, 0, 2), new(3, 0, 2), new(4, 0, 2), new(5, 0, 2),
        ],
    };

    [Fact]
    public void A_path_is_sampled_by_arc_length_and_clamped_at_its_ends()
    {
        World.Add(new SceneObject { Components = [path] });
        float bend = MathF.PI;                                          // a quarter of a circle of radius 2
        Assert.Equal(bend + 3, path.Length, 2);
        AssertNear(new(2 - MathF.Sqrt(2), 0, MathF.Sqrt(2)), path.GetPointAtDistance(bend / 2));
        AssertNear(new(0, 45, 0), path.GetRotationAtDistance(bend / 2).ToDegrees(), 0.5f);
        AssertNear(new(3, 0, 2), path.GetPointAtDistance(bend + 1));
        AssertNear(new(0, 0, 0), path.GetPointAtDistance(-1));
        AssertNear(new(5, 0, 2), path.GetPointAtDistance(100));
    }

    [Fact]
    public void A_path_follows_its_object_but_ignores_height_and_tilt()
    {
        var ground = World.Add(new SceneObject
        {
            LocalPosition = new(10, 5, 0), LocalAngles = new(30, 90, 0), LocalScale = new(1, 2, 1), Components = [path],
        });
        AssertNear(new(14, 0, -10), path.GetPointAtDistance(100));
        AssertNear(new(5, 0, 2), path.ToLocal(path.ToWorld(new(5, 1, 2))));
        ground.LocalPosition = default;
        AssertNear(new(4, 0, -10), path.GetPointAtDistance(100));
        path.Points[^1] = new(6, 0, 2);
        path.MarkChanged();
        AssertNear(new(4, 0, -12), path.GetPointAtDistance(100));
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{expected} is not {actual}");
}
