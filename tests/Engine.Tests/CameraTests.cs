using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests camera projection, visibility events, rigs and blends.</summary>
public class CameraTests : EngineTest
{
    readonly Camera camera = new() { FieldOfView = 90, Near = 1, Far = 50, Target = new(200, 100) };

    public CameraTests() => World.Add(new SceneObject { LocalPosition = new(1, 2, 3), Components = [camera] });

    [Theory]
    [InlineData(0, 0, 0, 1, 2, 13, 0.5f, 0.5f, 10)]         // straight ahead
    [InlineData(0, 0, 0, 11, 7, 13, 0.75f, 0.75f, 10)]      // right and up
    [InlineData(0, 90, 0, 11, 2, 3, 0.5f, 0.5f, 10)]        // turned to the right
    [InlineData(0, 0, 0, 1, 2, -7, 0.5f, 0.5f, -10)]        // behind the camera
    public void A_world_position_projects_to_the_viewport_and_back(
        float pitch, float yaw, float roll, float x, float y, float z, float viewportX, float viewportY, float depth)
    {
        camera.Object.LocalAngles = new(pitch, yaw, roll);

        // With this half height, an orthographic camera shows the same as the perspective one at that depth.
        foreach (float? halfHeight in new float?[] { null, depth })
        {
            camera.OrthographicHalfHeight = halfHeight;
            var projected = camera.ToViewport(new(x, y, z));
            Assert.True(Vector3.Distance(new(viewportX, viewportY, depth), projected) < 0.001f, $"{projected}");
            Assert.True(Vector3.Distance(new(x, y, z), camera.FromViewport(projected)) < 0.001f);
            if (depth < 0) return;

            var ray = camera.ViewportToRay(new(viewportX, viewportY));
            Assert.Equal(0, Vector3.Cross(ray.Direction, new Vector3(x, y, z) - ray.Origin).Length(), 0.001f);
        }
    }

    [Theory]
    [InlineData(1, 0.75f)]
    [InlineData(4, 0.625f)]                     // the target's aspect ratio is 2
    public void Below_its_minimum_aspect_ratio_a_camera_widens_its_view(float minAspect, float expected)
    {
        camera.MinAspect = minAspect;
        var projected = camera.ToViewport(new(1 + 10, 2 + 5, 3 + 10));
        Assert.Equal(expected, projected.X, 0.0001f);
        Assert.Equal(expected, projected.Y, 0.0001f);
    }

    [Fact]
    public void A_renderer_is_visible_while_an_enabled_camera_sees_its_layer_and_place()
    {
        var box = new MeshData();
        box.Vertices.AddRange([new(new(-0.5f), default), new(new(0.5f), default)]);
        var cube = World.Add(new SceneObject { Layer = 3, Components = [new MeshRenderer { Mesh = new(box) }] });
        var renderer = cube.Get<MeshRenderer>()!;

        MoveTo(0);
        Assert.False(renderer.IsVisible);
        MoveTo(10);
        Assert.True(renderer.IsVisible);
        SetLayerMask(~(1u << 3));
        Assert.False(renderer.IsVisible);
        SetLayerMask(1 << 3);
        Assert.True(renderer.IsVisible);
        cube.Active = false;
        Assert.False(renderer.IsVisible);

        void MoveTo(float z)
        {
            cube.LocalPosition = new(0, 0, z);
            Frame.Step(0.02f);
        }

        void SetLayerMask(uint layers)
        {
            camera.LayerMask = layers;
            Frame.Step(0.02f);
        }
    }

    [Fact]
    public void The_director_blends_to_the_rig_with_the_highest_priority()
    {
        var director = new CameraDirector();
        camera.Object.Add(director);
        director.SetBlend(CameraBlendStyle.Linear, seconds: 1);
        World.Add(new SceneObject { Components = [new CameraRig { FieldOfView = 40 }] });
        Frame.Step(0.02f);
        Assert.Equal(Vector3.Zero, camera.Object.Position);         // the first rig is a cut

        var closeUp = new CameraRig { Priority = 1, FieldOfView = 20 };
        World.Add(new SceneObject { LocalPosition = new(8, 0, 0), Components = [closeUp] });
        Frame.Step(0.25f);
        Assert.Equal((2, 35), (camera.Object.Position.X, camera.FieldOfView));

        closeUp.Enabled = false;                                    // an interrupted blend turns back without a jump
        Frame.Step(0.5f);
        Assert.Equal(1, camera.Object.Position.X);
    }

    [Fact]
    public void A_rig_frames_its_group_at_the_given_size_and_position()
    {
        var bottom = World.Add(new SceneObject { LocalPosition = new(5, 0, 20) });
        var top = World.Add(new SceneObject { LocalPosition = new(5, 4, 20) });
        var rig = new CameraRig
        {
            Group = [bottom, top],
            GroupViewportSize = 0.5f,
            GroupViewportPosition = new(0.5f, 0.6f),
            Damping = 0,
        };
        World.Add(new SceneObject { Components = [rig] });
        camera.Object.Add(new CameraDirector());

        Frame.Step(0.02f);

        Assert.Equal(0.35f, camera.ToViewport(bottom.Position).Y, 0.001f);
        Assert.Equal(0.85f, camera.ToViewport(top.Position).Y, 0.001f);
    }
}
