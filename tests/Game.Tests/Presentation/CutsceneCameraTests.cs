/*
 * Switches between the player's camera and fixed cameras found by name, and checks which rig the
 * view then uses. The fixture Day starts one game at "Park" that the tests share, so each test
 * must leave it as it found it: Dispose restores the clock, destroys the added rigs and cuts back
 * to the player. AddCamera creates a named camera and remembers its rig, Run starts a command as a
 * coroutine, and AssertView plays a moment before it compares rigs.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the fixed cameras of story scenes, and the commands that switch to them and back.</summary>
public sealed class CutsceneCameraTests : IClassFixture<CutsceneCameraTests.Day>, IDisposable
{
    readonly GameHost game;
    readonly List<SceneObject> rigs = [];

    public CutsceneCameraTests(Day day)
    {
        game = day.Host;
        // The host belongs to the fixture. A test attaches to it and detaches again, and leaves
        // disposing of it to Day.
        game.Attach();
    }

    static DragableCamera Player => DragableCamera.Instance!;

    public void Dispose()
    {
        // A test may have paused the game, which would stop time for the next one as well.
        Clock.Scale = 1;
        foreach (var rig in rigs) rig.Destroy();
        CutsceneCamera.DeactivateCutsceneSystem(CameraBlendStyle.Cut, time: 0);
        game.Detach();
    }

    [Fact]
    public void Of_two_cameras_with_one_name_the_one_enabled_last_answers_while_it_is_there()
    {
        var first = AddCamera("oak");
        var second = AddCamera("oak");
        CutsceneCamera.SetCamera("oak", CameraBlendStyle.Cut, time: 0);
        Assert.Same(second, CutsceneCamera.currentCamera);

        second.Object.Destroy();
        // The name is looked up anew with each command, so the camera left under "oak" is found
        // now.
        CutsceneCamera.SetCamera("oak", CameraBlendStyle.Cut, time: 0);
        Assert.Same(first, CutsceneCamera.currentCamera);
        AssertView(first);
    }

    [Theory]
    [InlineData("easeinout", "oak")]
    [InlineData("0", "oak")]
    [InlineData("sideways", null)]
    public void A_command_takes_a_blend_by_its_name_and_changes_nothing_without_one(string style, string? expected)
    {
        AddCamera("oak");
        // Names are matched without regard to case, and a number is accepted as well. "sideways"
        // is neither, so no camera becomes current.
        CutsceneCamera.SetCameraNotAwaited("oak", style, time: 1);
        Assert.Equal(expected, CutsceneCamera.currentCamera?.cameraName);
    }

    [Fact]
    public void An_unknown_name_hands_the_view_back_to_the_player()
    {
        AddCamera("oak");
        Run(CutsceneCamera.SetCamera("oak", "Cut", time: 0));
        Assert.True(CutsceneCamera.IsActive);

        Run(CutsceneCamera.SetCamera("elm", "Cut", time: 0));
        // No camera is called "elm". The command then ends the scene's view instead of staying on
        // "oak".
        Assert.Equal((false, null), (CutsceneCamera.IsActive, CutsceneCamera.currentCamera));
        AssertView(Player);
    }

    [Fact]
    public void Only_the_way_back_that_stays_here_ends_while_the_game_is_paused()
    {
        AddCamera("oak").SetThisCameraActive(CameraBlendStyle.Cut, time: 0);
        // Game time stands still from here on, while Play goes on for 1.1 seconds. A blend of one
        // second can end in that time only if it does not depend on the game's clock.
        Clock.Scale = 0;
        var here = Run(CutsceneCamera.ToGameplayCameraHere("Linear", time: 1));
        var back = Run(CutsceneCamera.ToGameplayCamera("Linear", time: 1));
        game.Play(1.1f);
        Assert.Equal((true, false), (here.IsDone, back.IsDone));
    }

    [Fact]
    public void A_cut_to_the_live_camera_does_not_darken_the_screen_and_one_to_another_waits_for_the_props()
    {
        AddCamera("oak").SetThisCameraActive(CameraBlendStyle.Cut, time: 0);
        AddCamera("pump");
        // "oak" is already live, so there is no change to hide and the panel must stay off from
        // the very start.
        Run(CutsceneCamera.CutToCamera("oak"));
        Assert.False(UIManager.fadeToBlackPanel.Active);

        // Stands for a prop that is still loading. The cut to "pump" has to wait for it, so a
        // second later "oak" is still current.
        SceneObjectLoadingFence.AddLoadingProcess();
        var cut = Run(CutsceneCamera.CutToCamera("pump"));
        game.Play(1);
        Assert.Equal("oak", CutsceneCamera.currentCamera?.cameraName);

        // Balances the call above and lets the waiting cut go on: it changes the camera and
        // brightens the screen again.
        SceneObjectLoadingFence.RemoveLoadingProcess();
        game.Play(1);
        Assert.Equal("pump", CutsceneCamera.currentCamera?.cameraName);
        Assert.True(cut.IsDone && !UIManager.fadeToBlackPanel.Active);
    }

    [Fact]
    public void A_cut_that_is_stopped_in_the_dark_gives_the_player_the_screen_back()
    {
        AddCamera("oak");
        var cut = Run(CutsceneCamera.CutToCamera("oak"));
        // Long enough for the screen to begin to darken, but the cut is not over yet.
        game.Play(0.05f);
        Assert.True(UIManager.fadeToBlackPanel.Active);

        // The routine does not reach its regular end now, so the screen has to be cleared even
        // though the cut was broken off.
        cut.Stop();
        game.Play(0.5f);
        Assert.False(UIManager.fadeToBlackPanel.Active);
    }

    [Fact]
    public void A_view_that_content_lets_the_player_pan_moves_while_a_scene_shows_it()
    {
        // Player returns the current instance, which is another camera while the shot is shown.
        // The shop's own camera is therefore kept here for the comparison at the end.
        var (shopCamera, start) = (Player, Player.Object.Position);
        CutsceneCamera.SetCamera("photo", CameraBlendStyle.Cut, time: 0);
        game.Play(0.1f);
        var opening = Player.Object.Position;
        SimulatedInput.Press(Key.D);
        game.Play(1);
        SimulatedInput.Release(Key.D);
        AssertView(Player);
        Assert.Equal("photo", Player.Object.Name);
        Assert.True(Vector3.Dot(Player.Object.Position - opening, Player.Object.Right) > 0.5f);

        CutsceneCamera.DeactivateCutsceneSystem(CameraBlendStyle.Cut, time: 0);
        AssertView(shopCamera);
        // The key has moved the shot but not the shop's camera, which stands where it stood
        // before.
        Assert.Equal(0, Vector3.Distance(start, shopCamera.Object.Position), 0.001f);
    }

    /// <summary>
    /// The coroutine runs on the camera that is the player's at the moment of the call.
    /// </summary>
    static Coroutine Run(IEnumerator routine) => Player.StartCoroutine(routine);

    CutsceneCamera AddCamera(string name)
    {
        var camera = new CutsceneCamera { cameraName = name };
        // Remembered so that Dispose can destroy it. A rig left in the shared world would answer
        // to its name in later tests.
        rigs.Add(World.Add(new SceneObject(name) { Components = [new CameraRig(), camera] }));
        return camera;
    }

    void AssertView(Component component)
    {
        // The brain needs a moment of play to take over the rig chosen by a command.
        game.Play(0.02f);
        Assert.Same(component.Object, MainCamera.brain!.Rig!.Object);
    }

    /// <summary>A shop day whose cameras all tests share. Its shot "photo" can be panned.</summary>
    public sealed class Day : IDisposable
    {
        public Day()
        {
            Host.UntilIn(SceneLoader.MAIN_MENU_SCENE);
            var loader = new ContentLoader(GameDefinition.Current.Assemblies);
            // Adds a place set written here to the real asset files. They are loaded together
            // because the shot refers to "camera_Shop", and the entry is what makes "photo" a view
            // that can be panned.
            loader.Load([.. ContentFiles.Read("assets", "*.json"), ("views.json", """
                { "kind": "PlaceSet", "name": "set_Park", "sceneName": "Park", "model": "Park",
                  "pannedShots": { "photo": "camera_Shop" } }
                """)]);
            // Of what was loaded, just the new set joins the assets already in use. The tree has
            // to be rebuilt before the game goes to "Park", which uses that set.
            CMSManager.BuildCMSTree([.. CMSManager.AllAssets, loader.Assets["set_Park"]]);
            Host.GoTo("Park");
        }

        public GameHost Host { get; } = new();

        public void Dispose() => Host.Dispose();
    }
}
