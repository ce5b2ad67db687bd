using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Passes the time between two pictures in few and cheap frames.</summary>
static class FastForward
{
    const float LoadingFrameSeconds = 0.25f, FrameSeconds = 0.1f;
    const float MaxSeconds = 600;               // longer than any shop day

    /// <summary>Loads a scene in few frames, and confirms what is announced there.</summary>
    public static GameHost FastForwardTo(this GameHost game, string scene)
    {
        var loading = SceneLoader.LoadScene(scene);
        while (!loading.IsCompleted) Frame.Step(LoadingFrameSeconds);
        return game.UntilIn(scene).ConfirmPopUps();
    }

    /// <summary>Plays some seconds without drawing the world.</summary>
    public static GameHost Skip(this GameHost game, float seconds)
    {
        double end = Clock.UnscaledTime + seconds - FrameSeconds / 2;
        return game.SkipUntil(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Plays without drawing the world until a condition holds. Throws if it never does.</summary>
    public static GameHost SkipUntil(this GameHost game, Func<bool> condition)
    {
        var camera = MainCamera.transform!.Get<MainCamera>()!;
        camera.SetCameraEnabled(false);
        for (float time = 0; !condition(); time += FrameSeconds)
        {
            if (time > MaxSeconds) throw new TimeoutException("the condition never held");
            Frame.Step(FrameSeconds);
        }
        camera.SetCameraEnabled(true);
        MainCamera.camera!.ReleaseBuffers();    // or time slicing would show the light of before
        return game;
    }
}
