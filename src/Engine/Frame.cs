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
    public static bool IsEndOfFrame { get; private set; }

    /// <param name="seconds">How long the frame lasts, for all clocks.</param>
    public static void Step(float seconds)
    {
        Clock.Advance(seconds);
        SystemEvents.Poll();
        ModalStack.BeginFrame();
        InputPlayer.Instance?.Update();
        PointerEvents.Update();
        MainThread.RunQueued();

        for (int steps = Clock.ConsumeFixedSteps(); steps > 0; steps--)
        {
            CollisionWorld.UpdateTriggers();
            World.FixedUpdate();
        }
        World.Update();
        Tween.AdvanceAll();
        Coroutine.ResumeAll();
        WaitAwaiters.ResumeAll();
        Animator.AdvanceAll();
        ParticleEmitter.AdvanceAll();
        World.LateUpdate();
        DirtyTrackedValue.RefreshAll();
        CameraDirector.MoveAll();
        OnCamerasMoved.InvokeSafely(nameof(Frame));
        Camera.UpdateRendererVisibility();
        Canvas.LayOutAll();
        if (!AudioDevice.IsOpen) Mixer.Skip(seconds);

        if (Gpu.IsReady) Screen.Draw();
        IsEndOfFrame = true;
        Coroutine.ResumeAtEndOfFrame();
        WaitAwaiters.ResumeAll();
        IsEndOfFrame = false;
        if (Gpu.IsReady) Window.Present();
    }
}
