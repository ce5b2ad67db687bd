/*
 * Checks what the main camera reports about points and its own motion, when it renders, and which
 * texture it renders into. The simple queries run on a bare camera object that the constructor
 * adds to the world. The other tests start a whole game host and go through the menu into a scene,
 * because there the result depends on the loading state, the settings and the receivers that show
 * the picture.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the main camera's queries and the game view.</summary>
public class MainCameraTests : GameTest
{
    readonly SceneObject view = new() { Components = [new Camera { FieldOfView = 40 }, new MainCamera()] };

    public MainCameraTests() => World.Add(view);

    /// <summary>
    /// With a field of 40 degrees the view reaches 3.6 m up at a distance of 10, so a height of 9
    /// is outside although the point is ahead.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10, true, true)]
    [InlineData(0, 9, 10, false, true)]         // above the viewport
    [InlineData(0, 0, -10, false, false)]       // behind the camera, on its axis
    public void A_point_is_visible_only_inside_the_view_of_a_living_camera(
        float x, float y, float z, bool isVisible, bool isAhead)
    {
        var point = new Vector3(x, y, z);
        Assert.Equal((isVisible, isAhead), (MainCamera.IsPointVisible(point), MainCamera.IsPointVisibleZOnly(point)));

        view.Destroy();
        Frame.Step(0.02f);
        Assert.False(MainCamera.IsPointVisible(point) || MainCamera.IsPointVisibleZOnly(point));
    }

    [Theory]
    [InlineData(0.9f, false)]
    [InlineData(1.1f, true)]
    public void The_motion_condition_holds_while_the_camera_is_faster_than_its_threshold(float speed, bool moves)
    {
        var changes = new List<bool>();
        // The callback gets the current state at setup, which is the leading false in both
        // expectations.
        new Conditional { condition = new IsMainCameraMoving() }.Setup(changes.Add);
        for (int i = 0; i < 20; i++)
        {
            // A shift of speed * 0.02 m in a frame of 0.02 s makes the speed metres per second.
            // Moving in the middle frames alone leaves rest before and after, so both changes can
            // be seen.
            if (i is > 5 and < 15) view.LocalPosition += Vector3.UnitX * speed * 0.02f;
            Frame.Step(0.02f);
        }
        Assert.Equal(moves ? [false, true, false] : [false], changes);
    }

    [Fact]
    public void The_camera_renders_only_while_its_scene_is_visible_and_its_condition_holds()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        bool? wasOn = null;
        SceneLoader.OnLocationLoadingStateChanged += state =>
        {
            // The first activation is kept; later ones must not overwrite it.
            if (state is SceneLoader.SceneLoadingState.SceneActivatedBeforeFadeIn) wasOn ??= MainCamera.camera!.Enabled;
        };
        game.Click("Slot_1").UntilIn("Map");
        Assert.Equal((false, true), (wasOn, MainCamera.camera!.Enabled));

        var blocked = new MainCamera { cameraRenderingConditional = (Condition)false };
        World.Add(new SceneObject { Components = [new Camera(), blocked] });
        game.Play(0.05f);
        Assert.False(MainCamera.camera.Enabled);
        // The load is started but not awaited, so the check below sees the camera while loading is
        // under way.
        _ = SceneLoader.LoadScene("Park");
        Assert.False(MainCamera.camera.Enabled);        // a visible loading state does not overrule the condition
    }

    [Fact]
    public void The_game_view_target_outlives_scenes_and_follows_the_settings()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        var first = GameViewRenderer.renderTexture!;
        var image = World.Add(new RawImage { Components = [new GameViewReceiver()] });
        var frame = new RawImage();
        // This receiver is given its image, while the one above uses the image on its own object.
        World.Add(new SceneObject { Components = [new GameViewReceiver { target = frame }] });

        // Without an active view the image turns black instead of keeping an old picture.
        MainCamera.transform!.Active = false;
        Assert.Equal((null, Colour.Black), (image.Target, image.Colour));
        _ = SceneLoader.LoadScene("Harbour");
        game.UntilIn("Harbour");
        Assert.Equal([first, first, first], [image.Target, MainCamera.camera!.Target, Screen.WorldTarget]);

        SettingID.ResolutionScale.TrySetValue(0.667f);
        SettingID.AA.TrySetValue(AASetting.MSAA4x);
        // HDR is flipped from its present value, so the test holds whatever the default is.
        SettingID.HDR.TrySetValue(!first.IsHighRange);
        game.Play(0.02f);
        Assert.Equal(
            ((int)(Screen.Size.X * 0.667f), (int)(Screen.Size.Y * 0.667f), 4),
            (image.Target!.Width, image.Target.Height, image.Target.Samples));
        Assert.NotEqual(first.IsHighRange, image.Target.IsHighRange);
        Assert.Same(image.Target, frame.Target);
        Assert.Same(MainCamera.camera, Camera.Main);    // it still counts as rendering into the window
    }
}
