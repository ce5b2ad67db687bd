/*
 * Drives the view of the "Harbour" scene with simulated mouse, touch, key and gamepad input, and
 * judges the result by how far the camera has moved or zoomed. The constructor enters the scene
 * and stores the camera's position, from which Pan later measures. A test then sets an input
 * state, lets the game play on and asserts, so the order of input and Play matters. Drag is built
 * from calls of Touch, each of which plays one frame, and PlugInGamepad lets the axes be read at
 * rest before a test moves them.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests panning and zooming the view of a shop day through real input, on every kind of device.</summary>
public sealed class CameraInputTests : IDisposable
{
    const float FrameSeconds = 1 / 60f;

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly Vector3 start;

    public CameraInputTests()
    {
        game.GoTo("Harbour").Play(0.5f);
        // Read after half a second of play, so that movement on arrival in the scene does not
        // count as panning.
        start = View.Object.Position;
    }

    static Camera View => MainCamera.camera!;
    /// <summary>
    /// A point in pixels, at 40% of the screen's width and 75% of its height. On a screen 1000
    /// pixels wide its X is 400.
    /// </summary>
    static Vector2 Sky => Screen.Size * new Vector2(0.4f, 0.75f);

    /// <summary>How far the view has moved to the right, in metres.</summary>
    float Pan => Vector3.Dot(View.Object.Position - start, View.Object.Right);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_stage_keeps_pace_with_a_dragged_pointer_and_nothing_on_it_is_tapped(bool isTouch)
    {
        // The world point that lies under Sky at the focus distance. FromViewport takes fractions
        // of the screen, hence the division by its size.
        var grabbed = View.FromViewport(new(Sky / Screen.Size, View.FocusDistance));
        var prop = new TapCounter();
        // The sphere surrounds the grabbed point, so a tap at Sky can hit it. Without something to
        // hit, the count of zero taps below would prove nothing.
        World.Add(new SceneObject { LocalPosition = grabbed, Components = [new SphereCollider { Radius = 3 }, prop] });

        Drag(Sky, Sky + new Vector2(150, 0), isTouch);
        game.Play(1.5f);
        // The grabbed point must have travelled as far as the pointer, 150 pixels to the right,
        // give or take 10.
        Assert.Equal(Sky.X + 150, View.ToViewport(grabbed).X * Screen.Size.X, 10f);
        Assert.Equal(0, prop.Taps);
        Assert.Equal(isTouch, ViewDraggingInteractionManager.wasTouch);

        // Two pixels are too few to count as a drag, so this press is a tap. It also shows that
        // the prop could have been tapped all along.
        Drag(Sky, Sky + new Vector2(2, 0), isTouch);
        Assert.Equal(1, prop.Taps);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_drag_that_begins_on_a_button_does_not_pan(bool isTouch)
    {
        if (isTouch) game.Tap(Sky).Play(0.3f);              // shows the button, which hides under touch
        // The bounds are fractions of the screen and Drag wants pixels, hence the multiplication.
        // The button is looked up after the tap that brings it back under touch.
        var button = GameHost.Find<UIObject>("Escape").GetViewportBounds().Centre * Screen.Size;
        Drag(button, Sky, isTouch);
        Assert.Equal(0, Pan);
    }

    [Fact]
    public void Keys_and_the_stick_pan_the_way_they_point_and_stop_at_the_bounds()
    {
        // Plugged in before the three seconds with the key, during which its axes are read at
        // rest. The push to -1 further down then counts as a movement.
        using var gamepad = new SimulatedGamepad();
        SimulatedInput.Press(Key.D);
        game.Play(3);
        SimulatedInput.Release(Key.D);
        Assert.InRange(Pan, 2, 5);
        // An offset of 1 is the right-hand bound. Three seconds with the key are enough to reach
        // it, and the view must not go beyond.
        Assert.Equal(1, DragableCamera.normalizedOffset.X, 0.001f);

        // Set up while the stick is still at rest. The assertion at the end reads it again and
        // must find the value of that moment, -1.
        var stick = new InputAxis { action = InputActionIds.ViewX }.Setup(null);
        gamepad.SetAxis(GamepadElement.RightStickX, -1);
        game.Play(3);
        // Pan still counts from the start and not from the right-hand bound, so the stick has to
        // carry the view across the middle to the other side.
        Assert.InRange(Pan, -5, -2);
        Assert.Equal(-1, stick, 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Up_raises_the_view_and_down_lowers_it(bool isGamepad)
    {
        using var gamepad = PlugInGamepad();
        foreach (var (key, direction) in new[] { (Key.W, 1), (Key.S, -1) })
        {
            // The stick is not centred between the two passes: -1 simply replaces 1. A key has to
            // be released, or W would still be held while S is tested.
            if (isGamepad) gamepad.SetAxis(GamepadElement.RightStickY, direction);
            else SimulatedInput.Press(key);

            game.Play(2);
            SimulatedInput.Release(key);
            Assert.Equal(direction, DragableCamera.normalizedOffset.Y, 0.001f);
        }
    }

    [Fact]
    public void The_trigger_zooms_while_it_is_pulled()
    {
        using var gamepad = PlugInGamepad();
        // The trigger has already been read at rest by now. Pulled any earlier, 1 would count as
        // its resting position.
        gamepad.SetAxis(GamepadElement.LeftTrigger, 1);
        game.Play(0.2f);
        Assert.Equal(1, ZoomInOut.ZoomLevel);

        gamepad.SetAxis(GamepadElement.LeftTrigger, -1);        // a virtual trigger rests at -1
        game.Play(0.2f);
        Assert.Equal(0, ZoomInOut.ZoomLevel);
    }

    [Theory]
    [InlineData(MouseControlType.DragOnly, false, true)]
    [InlineData(MouseControlType.CornerOnly, true, false)]
    [InlineData(MouseControlType.All, true, true)]
    public void The_player_chooses_between_dragging_and_the_windows_edges(MouseControlType type, bool edge, bool drag)
    {
        SettingID.CameraControlType.TrySetValue(type);
        Drag(Sky, Sky + new Vector2(100, 0), isTouch: false);
        // A drag to the right pulls the stage along, so the view itself goes left and Pan turns
        // negative.
        Assert.Equal(drag, Pan < 0);

        SimulatedInput.MoveMouseTo(Sky with { X = Screen.Size.X });
        game.Play(1);
        // Pan still includes the drag before. With both ways allowed, the edge must first make up
        // for the way to the left and then go over a metre to the right.
        Assert.Equal(edge, Pan > 1);
    }

    [Theory]
    [InlineData(SettingID.CameraDragSpeedMouse)]
    [InlineData(SettingID.CameraSpeedCorner)]
    [InlineData(SettingID.CameraSpeedKeyboard)]
    [InlineData(SettingID.CameraSpeedGamepad)]
    public void Each_way_of_panning_has_its_own_speed(SettingID setting)
    {
        using var gamepad = PlugInGamepad();
        float slow = PanAtSpeed(0.4f), fast = PanAtSpeed(2);
        // A speed of 2 is five times 0.4, but more than three times the distance is enough. The
        // lower limit rules out a slow setting that does not move the view at all.
        Assert.True(slow > 0.01f && fast > 3 * slow, $"{slow} m and {fast} m");

        float PanAtSpeed(float speed)
        {
            setting.TrySetValue(speed);
            // The second measurement starts where the first one ended, so each counts from its own
            // beginning.
            float before = Pan;
            switch (setting)
            {
                case SettingID.CameraDragSpeedMouse:
                    // Dragging to the left moves the view to the right, which makes the distance
                    // positive as in the other cases.
                    Drag(Sky, Sky - new Vector2(30, 0), isTouch: false);
                    break;
                case SettingID.CameraSpeedCorner:
                    SettingID.CameraControlType.TrySetValue(MouseControlType.CornerOnly);
                    SimulatedInput.MoveMouseTo(Sky with { X = Screen.Size.X });
                    // A short push keeps the view away from its bounds, where slow and fast would
                    // end at the same place.
                    game.Play(0.1f);
                    // Leaves the edge again, which would otherwise go on pushing during the two
                    // seconds below.
                    SimulatedInput.MoveMouseTo(Sky);
                    break;
                case SettingID.CameraSpeedKeyboard:
                    SimulatedInput.Press(Key.D);
                    game.Play(0.1f);
                    SimulatedInput.Release(Key.D);
                    break;
                case SettingID.CameraSpeedGamepad:
                    gamepad.SetAxis(GamepadElement.RightStickX, 1);
                    game.Play(0.1f);
                    gamepad.SetAxis(GamepadElement.RightStickX, 0);
                    break;
            }
            // Lets the view come to rest, so that the distance includes what it covers after the
            // input has ended and the next measurement begins from a standstill.
            game.Play(2);
            return Pan - before;
        }
    }

    [Theory]
    [InlineData(SettingID.AxisInversionHorizontalGamepad, GamepadElement.RightStickX)]
    [InlineData(SettingID.AxisInversionVerticalGamepad, GamepadElement.RightStickY)]
    public void Each_axis_of_the_stick_can_be_reversed(SettingID setting, GamepadElement axis)
    {
        using var gamepad = PlugInGamepad();
        // The stick stays pushed for the whole test. What differs between the two passes is the
        // setting.
        gamepad.SetAxis(axis, 1);
        Assert.Equal([1, -1], new[] { true, false }.Select(GetDirection));

        int GetDirection(bool isInverted)
        {
            setting.TrySetValue(isInverted);
            // Long enough to bring the view to the other side of the middle from wherever the pass
            // before has left it.
            game.Play(3);
            var offset = DragableCamera.normalizedOffset;
            return Math.Sign(axis is GamepadElement.RightStickX ? offset.X : offset.Y);
        }
    }

    [Fact]
    public void Nothing_moves_the_view_behind_a_menu()
    {
        float lens = View.FieldOfView;
        game.Click("Escape").Play(0.5f);
        SimulatedInput.Press(Key.D);
        SimulatedInput.Press(Key.Z);
        // The drag takes place while both keys are still held, so all three inputs must be ignored
        // together.
        Drag(new(20, 300), new(200, 300), isTouch: false);
        game.Play(0.5f);
        Assert.Equal((0, lens), (Pan, View.FieldOfView));
    }

    [Fact]
    public void A_key_zooms_while_it_is_held_and_a_pinch_until_the_next()
    {
        float lens = View.FieldOfView;
        float closest = CMSManager.Get<ShopCameraTemplate>("camera_Shop").zoomFOV;
        SimulatedInput.Press(Key.Z);
        game.Play(2);
        Assert.Equal(closest, View.FieldOfView);

        SimulatedInput.Release(Key.Z);
        game.Play(2);
        // A key zooms only while it is held: after its release the lens returns to exactly where
        // it began.
        Assert.Equal(lens, View.FieldOfView);

        var sixteenth = new Vector2(Screen.Size.Y / 16, 0);
        Touch(Sky, TouchPhase.Began);
        MoveTwoFingers(Sky, Sky + sixteenth, TouchPhase.Began);
        // The fingers go from one sixteenth of the screen's height apart to three. Their midpoint
        // stays where it was, half a sixteenth to the right of Sky, so the view must zoom without
        // panning.
        MoveTwoFingers(Sky - sixteenth, Sky + 2 * sixteenth, TouchPhase.Moved);
        MoveTwoFingers(Sky - sixteenth, Sky + 2 * sixteenth, TouchPhase.Ended);
        game.Play(2);
        // Spreading the fingers by an eighth of the screen's height closes half the way to the
        // closest lens, and this remains two seconds after they are lifted.
        Assert.Equal((lens + closest) / 2, View.FieldOfView, 0.05f);
        Assert.Equal(0, Pan);

        void MoveTwoFingers(Vector2 first, Vector2 second, TouchPhase phase)
        {
            // Touch has already set the first finger down, so it must not begin a second time.
            if (phase is not TouchPhase.Began) SimulatedInput.Touch(0, first, phase);
            SimulatedInput.Touch(1, second, phase);
            game.Play(FrameSeconds);
        }
    }

    [Fact]
    public void Beside_the_sums_the_wagon_stands_in_the_left_half_and_the_view_stays()
    {
        ShopCameras.Current!.ShowSums();
        // The key is held throughout, and would shift the wagon on the screen if the view could
        // still be panned.
        SimulatedInput.Press(Key.A);
        game.Play(2);

        var wagon = ModelLibrary.Recipes.GetMarker("Harbour", "wagon").Position;
        Assert.Equal(0.3f, View.ToViewport(wagon).X, 0.005f);
    }

    // The first value that the system reads from an axis counts as its position at rest.
    SimulatedGamepad PlugInGamepad()
    {
        var gamepad = new SimulatedGamepad();
        // Gives the system time to read the axes before the test moves one.
        game.Play(0.1f);
        return gamepad;
    }

    // The system reports a first finger as the left mouse button too.
    void Touch(Vector2 position, TouchPhase phase, bool isFinger = true)
    {
        if (isFinger) SimulatedInput.Touch(0, position, phase);
        // The pointer moves before the button changes, so that a press or release happens at the
        // new position.
        SimulatedInput.MoveMouseTo(position);
        if (phase is TouchPhase.Began) SimulatedInput.Press(PointerButton.Left);
        if (phase is TouchPhase.Ended) SimulatedInput.Release(PointerButton.Left);
        game.Play(FrameSeconds);
    }

    void Drag(Vector2 from, Vector2 to, bool isTouch)
    {
        Touch(from, TouchPhase.Began, isTouch);
        // Ten steps of one frame each, the last of them exactly at the target. A drag of 150
        // pixels advances 15 per frame.
        for (int step = 1; step <= 10; step++) Touch(Vector2.Lerp(from, to, step / 10f), TouchPhase.Moved, isTouch);

        // The pointer rests at the target before it is released, so it is no longer moving at that
        // moment.
        game.Play(0.3f);
        Touch(to, TouchPhase.Ended, isTouch);
    }

    sealed class TapCounter : Component, IClickHandler
    {
        public int Taps { get; private set; }

        public void OnPointerClick(PointerEvent e) => Taps++;
    }
}
