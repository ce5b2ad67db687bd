using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class MainCameraTests : GameTest
{
    readonly SceneObject view = new() { Components = [new Camera { FieldOfView = 40 }, new MainCamera()] };

    public MainCameraTests() => World.Add(view);

    [Theory]
    [InlineData(0, 0, 10, true, true)]
    [InlineData(0, 9, 10, false, true)]         // above the picture
    [InlineData(0, 0, -10, false, false)]       // behind the camera, though it would be in its middle
    public void The_view_knows_what_it_shows(float x, float y, float z, bool isVisible, bool isAhead)
    {
        Assert.Equal((isVisible, isAhead), (MainCamera.IsPointVisible(new(x, y, z)), MainCamera.IsPointVisibleZOnly(new(x, y, z))));
        view.Destroy();
        Frame.Step(0.02f);
        Assert.False(MainCamera.IsPointVisible(new(x, y, z)) || MainCamera.IsPointVisibleZOnly(new(x, y, z)));
    }

    [Theory]
    [InlineData(0.9f, false)]
    [InlineData(1.1f, true)]
    public void A_condition_hears_when_the_view_moves(float metresASecond, bool moves)
    {
        var heard = new List<bool>();
        new Conditional { condition = new IsMainCameraMoving() }.Setup(heard.Add);
        for (int i = 0; i < 20; i++)
        {
            if (i is > 5 and < 15) view.LocalPosition += Vector3.UnitX * metresASecond * 0.02f;
            Frame.Step(0.02f);
        }
        Assert.Equal(moves ? [false, true, false] : [false], heard);
    }

    [Fact]
    public void It_draws_while_its_scene_can_be_seen_and_its_condition_holds()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        bool? wasOn = null;
        SceneLoader.OnLocationLoadingStateChanged += state => wasOn ??= state is SceneLoader.SceneLoadingState.SceneActivatedBeforeFadeIn ? MainCamera.camera!.Enabled : null;
        game.Click("Slot_1").UntilIn("Map");
        Assert.Equal((false, true), (wasOn, MainCamera.camera!.Enabled));

        World.Add(new SceneObject { Components = [new Camera(), new MainCamera { cameraRenderingConditional = (Condition)false }] });
        game.Play(0.05f);
        Assert.False(MainCamera.camera.Enabled);
        _ = SceneLoader.LoadScene("Park");
        Assert.False(MainCamera.camera.Enabled);                // a state in which it may draw does not overrule the condition
    }

    [Fact]
    public void The_picture_of_the_world_outlives_scenes_and_follows_the_settings()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        var (first, image) = (GameViewRenderer.renderTexture!, World.Add(new RawImage { Components = [new GameViewReceiver()] }));
        MainCamera.transform!.Active = false;
        Assert.Equal((null, Colour.Black), (image.Target, image.Colour));
        _ = SceneLoader.LoadScene("Harbour");
        game.UntilIn("Harbour");
        Assert.Equal([first, first, first], [image.Target, MainCamera.camera!.Target, Screen.WorldTarget]);

        SettingID.ResolutionScale.TrySetValue(0.667f);
        SettingID.AA.TrySetValue(AASetting.MSAA4x);
        game.Play(0.02f);
        Assert.Equal(((int)(Screen.Size.X * 0.667f), (int)(Screen.Size.Y * 0.667f), 4), (image.Target!.Width, image.Target.Height, image.Target.Samples));
        Assert.Same(MainCamera.camera, Camera.Main);            // rays and signs still go by the window
    }
}
