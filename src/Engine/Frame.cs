namespace Engine;

/// <summary>
/// One frame, from the first event to the last pixel. This is where everything begins: the window, tests and simulations
/// all come through <see cref="Step"/>.
/// </summary>
public static class Frame
{
    /// <summary>The cameras have their places for this frame: whatever keeps to a place in the picture can take it now.</summary>
    public static event Action? OnCamerasMoved;

    /// <summary>Between the last thing drawn and the moment it is shown.</summary>
    public static bool IsDrawn { get; private set; }

    /// <param name="seconds">How long the frame lasts, for all clocks.</param>
    public static void Step(float seconds)
    {
        Clock.Advance(seconds);
        SystemEvents.Read();
        InputPlayer.Instance?.Update();
        PointerEvents.Update();
        MainThread.RunWaiting();

        for (int steps = Clock.FixedStepsDue(); steps > 0; steps--)
        {
            Space.UpdateTriggers();
            World.FixedUpdate();
        }
        World.Update();
        Tween.AdvanceAll();
        Routine.StepAll();
        Awaiting.ReleaseAll();
        Animator.AdvanceAll();
        Particles.AdvanceAll();
        World.LateUpdate();
        Settling.SettleAll();
        CameraDirector.MoveAll();
        OnCamerasMoved.CallEach(nameof(Frame));
        Camera.LookAround();
        Canvas.LayOutAll();
        if (!Speakers.AreOn) Mixer.Skip(seconds);

        if (Gpu.IsReady) Screen.Draw();
        IsDrawn = true;
        Routine.StepAtEndOfFrame();
        Awaiting.ReleaseAll();
        IsDrawn = false;
        if (Gpu.IsReady) Window.Show();
    }
}
