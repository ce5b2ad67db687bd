/*
 * Drives drag cameras through simulated frames and checks where their view ends up. The
 * constructor sets up the one real camera with its director; AddCamera then adds a virtual camera
 * with fixed bounds, and Push hands it a drag and plays one short frame. Results are read from the
 * object positions and from static members of DragableCamera, which describe the camera that is
 * live at that moment. Several cameras in one test compete by priority for that role.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how drag cameras move within their bounds, glide, and take over from each other.</summary>
public class DragableCameraTests : GameTest
{
    // Sees 8 by 4 metres at the depth of the bounds.
    readonly Camera view = new() { Near = 1, Target = new(200, 100) };

    public DragableCameraTests() =>
        World.Add(new SceneObject { Components = [view, new MainCamera(), new CameraDirector()] });

    /// <summary>
    /// The view reaches 4 m to either side, so in bounds of -10 to 10 its centre may go to 6. The
    /// pushes ask for 9, which is 3 too far: a banding of 0.5 takes back half of that and leaves
    /// 7.5, or 7.5 / 6 = 1.25 normalized.
    /// </summary>
    [Theory]
    [InlineData(1, 6, 1)]
    [InlineData(0.5f, 7.5f, 1.25f)]
    [InlineData(0, 9, 1.5f)]
    public void A_view_beyond_its_bounds_is_pulled_back_by_the_banding(float banding, float x, float normalized)
    {
        var camera = AddCamera();
        camera.cameraBanding = banding;
        Push(camera, new(5, 0));
        Push(camera, new(4, 0));

        Assert.Equal(x, camera.Object.Position.X, 0.001f);
        Assert.Equal(normalized, DragableCamera.normalizedOffset.X, 0.001f);
        // The delta is a speed: the last push of 4 m within 0.01 s makes 400.
        Assert.Equal(400, DragableCamera.InstanceDelta.X, 0.1f);
    }

    [Fact]
    public void A_view_that_becomes_wider_than_the_bounds_is_pinned_to_their_centre_even_while_zoomed_in()
    {
        var camera = AddCamera();
        Push(camera, new(5, 1));
        camera.MyVirtualCamera.FieldOfView = 10;
        Play(0.02f);
        // At 6:1 the view is 24 m wide with the field of 90 degrees, more than the 20 m of the
        // bounds. Zoomed to 10 degrees it sees about 2 m, so the pinning shows that the unzoomed
        // field decides. The height still fits, so Y stays at 1.
        view.Target = new(600, 100);
        Play(0.02f);

        Assert.Equal(0, Vector3.Distance(new(0, 1, 0), camera.Object.Position), 0.001f);
        Assert.Equal(0, DragableCamera.normalizedOffset.X);
    }

    [Fact]
    public void A_glide_ignores_the_player_and_comes_to_rest_at_the_nearest_reachable_point()
    {
        var camera = AddCamera(damping: 1.5f);
        // The target lies outside of the bounds, so X ends at 6, the furthest the centre can go,
        // and the depth of 30 is ignored. The push during the glide has no effect, but the one
        // after it moves the view from 6 to 3.
        camera.SetTargetPosition(new(100, -1, 30));
        Push(camera, new(-3, 0));
        Play(2.5f);
        Assert.Equal(0, Vector3.Distance(new(6, -1, 0), camera.Object.Position), 0.00001f);

        Push(camera, new(-3, 0));
        Play(2.5f);
        Assert.Equal(3, camera.Object.Position.X, 0.001f);
    }

    [Fact]
    public void An_instant_placement_jumps_and_blocks_the_player_for_a_while()
    {
        var camera = AddCamera(damping: 1.5f);
        camera.SetTargetPositionInstant(new(5, 0, 0), inactiveFor: 9);
        // The later call replaces the block of 9 seconds by its own of 0.5. The first push comes
        // after 0.3 s and is lost, the second after about 0.6 s and gets through.
        camera.SetTargetPositionInstant(new(2, 0, 0), inactiveFor: 0.5f);
        Play(0.3f);
        Push(camera, new(1, 0));
        Assert.Equal(2, camera.Object.Position.X, 0.001f);

        Play(0.3f);
        Push(camera, new(1, 0));
        // With damping, one frame covers just the beginning of the way from 2 to 3.
        Assert.InRange(camera.Object.Position.X, 2.01f, 2.2f);
    }

    [Fact]
    public void An_event_of_the_scene_moves_the_view_to_its_object()
    {
        var camera = AddCamera();
        var bench = World.Add(new SceneObject { LocalPosition = new(3, 1, 8) });
        WrittenComponents.Attach<CameraLookAtThis>(bench).MoveCameraHere();
        Play(0.05f);
        Assert.Equal(0, Vector3.Distance(new(3, 1, 0), camera.Object.Position), 0.001f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-0.5f)]
    public void A_backdrop_moves_and_turns_with_the_view_or_against_it(float multiplier)
    {
        var camera = AddCamera();
        var backdrop = World.Add(new SceneObject { LocalPosition = new(0, 2, 9) });
        string members =
            FormattableString.Invariant($""" "parallaxMultiplier": {multiplier}, "rotationParallaxY": 0.1 """);
        WrittenComponents.Attach<ParallaxElement>(backdrop, members);
        Play(0.01f);
        Push(camera, new(3, 0));
        Play(0.01f);

        float view = DragableCamera.normalizedCameraPosition.X;
        Assert.NotEqual(0, view);
        Assert.Equal(0, Vector3.Distance(new(view * multiplier, 2, 9), backdrop.LocalPosition), 0.001f);
        // The written 0.1 amounts to 9 degrees per unit of view, with the same sign as the shift.
        Assert.Equal(view * multiplier * 9, backdrop.LocalRotation.ToDegrees().Y, 0.01f);
    }

    [Fact]
    public void A_locked_camera_says_so_and_forgets_what_was_asked_of_it_meanwhile()
    {
        var (isLocked, mirror) = (new ScriptableToggle(), new ScriptableToggle());
        var camera = new DragableCamera { lockedConditional = isLocked, isCameraLockedToggle = mirror };
        AddCamera(camera: camera);
        isLocked.SetState(true);
        Push(camera, new(1, 0));
        Assert.True(((Condition)mirror).Evaluate());

        // Unlocking must not release the push made during the lock, so the view is still at its
        // start.
        isLocked.SetState(false);
        Play(0.02f);
        Assert.Equal(0, camera.Object.Position.X);
    }

    [Fact]
    public void The_live_camera_is_the_highest_ranking_and_among_equals_the_first()
    {
        List<DragableCamera?> changes = [];
        DragableCamera.OnInstanceChanged += () => changes.Add(DragableCamera.Instance);
        var (first, second) = (AddCamera(), AddCamera());

        // The second camera ties with the first when added, so that brings no change. It takes
        // over as cutscene camera, gives way again, and wins once the first drops to -1. Disabling
        // it then leaves no live camera, hence the null at the end.
        second.SetAsCutsceneCamera();
        second.ToGameplayCamera();
        first.CurrentPriority = -1;
        second.Enabled = false;
        Assert.Equal([first, second, first, second, null], changes);
    }

    [Fact]
    public void A_temporary_transition_holds_for_one_change_and_can_keep_the_view_where_it_is()
    {
        var (first, second) = (AddCamera(), AddCamera());
        Push(first, new(3, 0));

        DragableCamera.SetTempTransitionParameters(
            new() { transitionBlendStyle = CameraBlendStyle.Cut, transitionHere = true });
        second.CurrentPriority = 2;
        Play(0.05f);
        Assert.False(MainCamera.brain!.IsBlending);
        Assert.Equal(3, view.Object.Position.X, 0.001f);

        // This hands the view back to the first camera. The cut was used up by the previous
        // change, so the usual blend runs now.
        second.CurrentPriority = 0;
        Play(0.05f);
        Assert.True(MainCamera.brain.IsBlending);
    }

    [Fact]
    public void A_second_zoom_starts_where_the_first_was_stopped_and_keeps_its_speed()
    {
        var rig = new CameraRig { FieldOfView = 40 };
        var view = World.Add(new SceneObject { Components = [rig] });
        var zoomer = WrittenComponents.Attach<CameraZoomer>(view, """ "zoomSpeed": 10, "ease": [[0, 0], [1, 1]] """);
        Play(0.01f);

        zoomer.ZoomTo(10);
        Play(1);
        zoomer.ZoomToStart();
        Play(0.5f);
        // One second at speed 10 takes the field from 40 to 30, short of the 10 asked for. Half a
        // second back from there gives 35.
        Assert.Equal(35, rig.FieldOfView, 0.2f);
    }

    static DragableCamera AddCamera(float damping = 0, DragableCamera? camera = null)
    {
        camera ??= new();
        camera.minPosition = new(-10, -5);
        camera.maxPosition = new(10, 5);
        camera.borderDepth = 1;
        World.Add(new SceneObject { Components = [new CameraRig { FieldOfView = 90, Damping = damping }, camera] });
        Play(0.01f);
        return camera;
    }

    static void Push(DragableCamera camera, Vector2 delta)
    {
        // The drag has to be set before the frame that consumes it.
        camera.Delta = delta;
        Play(0.01f);
    }
}
