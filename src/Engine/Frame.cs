namespace Engine;

/// <summary>
/// The update order of the engine: runs one frame from input to presentation. The game loop, tests and simulations all
/// advance the game through <see cref="Step"/>.
/// </summary>
public static class Frame
{
    /// <summary>Raised every frame after the cameras have moved, for objects that follow a point on screen.</summary>
    public static event Action? OnCamerasMoved;

    /// <summary>Whether the current frame has been drawn but not yet presented.</summary>
    public static bool IsEndOfFrame { get; private set; }

    /// <summary>Runs one frame of the game. Drawing is skipped if there is no GPU context.</summary>
    /// <param name="seconds">The unscaled duration of the frame.</param>
    public static void Step(float seconds)
    {
        Clock.Advance(seconds);

        // Input, then the continuations of tasks.
        SystemEvents.Poll();
        ModalStack.BeginFrame();
        InputPlayer.Instance?.Update();
        PointerEvents.Update();
        MainThread.RunQueued();

        // Simulation.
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

        // Cameras and layout, which depend on the final state of the frame.
        CameraDirector.MoveAll();
        OnCamerasMoved.InvokeSafely(nameof(Frame));
        Camera.UpdateRendererVisibility();
        Canvas.LayOutAll();

        // Output.
        Mixer.Update(seconds);

        bool canDraw = Gpu.IsReady && !Window.IsDestroyed;
        if (canDraw) Screen.Draw();
        RunEndOfFrame();
        if (canDraw) Window.Present();
    }

    static void RunEndOfFrame()
    {
        IsEndOfFrame = true;
        Coroutine.ResumeAtEndOfFrame();
        WaitAwaiters.ResumeAll();
        IsEndOfFrame = false;
    }
}
