using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class CameraTests : EngineTest
{
    readonly Camera camera = new() { FieldOfView = 90, Near = 1, Far = 50, Target = new(200, 100) };

    public CameraTests() => World.Add(new SceneObject { LocalPosition = new(1, 2, 3), Components = [camera] });

    [Theory]
    [InlineData(0, 0, 0, 1, 2, 13, 0.5f, 0.5f, 10)]         // straight ahead
    [InlineData(0, 0, 0, 11, 7, 13, 0.75f, 0.75f, 10)]      // right and up
    [InlineData(0, 90, 0, 11, 2, 3, 0.5f, 0.5f, 10)]        // turned to the right
    [InlineData(0, 0, 0, 1, 2, -7, 0.5f, 0.5f, -10)]        // behind it
    public void Places_in_the_picture_lead_back_to_the_world(float down, float right, float roll, float x, float y, float z, float across, float up, float distance)
    {
        camera.Object.LocalAngles = new(down, right, roll);
        foreach (float? halfHeight in new float?[] { null, distance })      // which shows the same at that distance
        {
            camera.OrthographicHalfHeight = halfHeight;
            var place = camera.ToViewport(new(x, y, z));
            Assert.True(Vector3.Distance(new(across, up, distance), place) < 0.001f, $"{place}");
            Assert.True(Vector3.Distance(new(x, y, z), camera.FromViewport(place)) < 0.001f);
            if (distance < 0) return;
            var ray = camera.ViewportToRay(new(across, up));
            Assert.Equal(0, Vector3.Cross(ray.Direction, new Vector3(x, y, z) - ray.Origin).Length(), 0.001f);
        }
    }

    [Theory]
    [InlineData(1, 0.75f)]
    [InlineData(4, 0.625f)]                     // the picture is 2 by 1
    public void A_narrow_picture_can_show_more_instead_of_less(float leastAspect, float expected)
    {
        camera.MinAspect = leastAspect;
        var place = camera.ToViewport(new(1 + 10, 2 + 5, 3 + 10));
        Assert.Equal(expected, place.X, 0.0001f);
        Assert.Equal(expected, place.Y, 0.0001f);
    }

    [Fact]
    public void Things_hear_when_a_camera_sees_them()
    {
        var box = new MeshData();
        box.Vertices.AddRange([new(new(-0.5f), default), new(new(0.5f), default)]);
        var thing = World.Add(new SceneObject { Layer = 3, Components = [new MeshRenderer { Mesh = new(box) }] });
        var renderer = thing.Get<MeshRenderer>()!;
        renderer.OnBecameVisible += () => Record("seen");
        renderer.OnBecameInvisible += () => Record("unseen");
        AssertRecords("", () => MoveTo(0));
        AssertRecords("seen", () => MoveTo(10));
        AssertRecords("", () => MoveTo(11));
        AssertRecords("unseen", () => Look(~(1u << 3)));
        AssertRecords("seen", () => Look(1 << 3));
        AssertRecords("unseen", () => thing.Active = false);

        void MoveTo(float z)
        {
            thing.LocalPosition = new(0, 0, z);
            Frame.Step(0.02f);
        }

        void Look(uint layers)
        {
            camera.LayerMask = layers;
            Frame.Step(0.02f);
        }
    }
}
