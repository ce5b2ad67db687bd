using System.Collections;
using Engine;
using Framework;

namespace Game;

// The changes of camera that take time. Those whose names end in "Here" also place the player's drag camera where the
// view was, so that the picture stays continuous when the player gets it back.
public sealed partial class CutsceneCamera
{
    /// <summary>The seconds that a cut through black takes.</summary>
    public static float CutDuration => UIManager.fadeToBlackPanel.InDuration + UIManager.fadeToBlackPanel.OutDuration;

    /// <summary>
    /// Runs a change of camera on the camera of a name or, for an empty name, on the main drag camera. Without such a
    /// camera it does not run.
    /// </summary>
    public static void PlayRoutine(string name, IEnumerator routine)
    {
        Component? host = name == "" ? DragableCamera.GetHighestBasePriorityInstance() : Find(name);
        host?.StartCoroutine(routine);
    }

    /// <summary>Returns a coroutine that blends to the camera of a name and leaves the drag camera here.</summary>
    public static IEnumerator SetCameraHere(string name, CameraBlendStyle style, float time)
    {
        SwitchHere(name, style, time);
        yield return new Seconds(time);
    }

    /// <summary>Returns a coroutine that blends back to the player's drag camera.</summary>
    public static IEnumerator ToGameplayCamera(CameraBlendStyle style, float time)
    {
        SetCamera("", style, time);
        yield return new Seconds(time);
    }

    /// <summary>Returns a coroutine that hands the view back to the player where it is.</summary>
    public static IEnumerator ToGameplayCameraHere(CameraBlendStyle style, float time)
    {
        SwitchHere("", style, time);
        yield return new RealSeconds(time);
    }

    /// <summary>
    /// Returns a coroutine that cuts through black to the camera of a name, unless that is live, and waits until all
    /// props of the scene are there.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator CutToCamera([CameraName] string name)
    {
        if (currentCamera?.cameraName == name)
        {
            yield return SceneObjectLoadingFence.LoadingFence();
            yield break;
        }

        yield return ThroughBlack(Cut, SceneObjectLoadingFence.LoadingFence());

        void Cut()
        {
            if (Find(name) != currentCamera) SetCamera(name, CameraBlendStyle.Cut, time: 0);
            else Log.Error($"[CutToCamera] Camera: {name} did not exist");
        }
    }

    /// <summary>Returns a coroutine that cuts through black to a camera and leaves the drag camera here.</summary>
    [DialogueCommand]
    public static IEnumerator CutToCameraHere([CameraName] string name)
    {
        if (Find(name) != currentCamera) yield return ThroughBlack(() => SwitchHere(name, CameraBlendStyle.Cut, 0));
    }

    /// <summary>Returns a coroutine that cuts through black back to the player's drag camera.</summary>
    [DialogueCommand]
    public static IEnumerator CutToGameplayCamera()
    {
        if (currentCamera is null) yield break;

        yield return ThroughBlack(static () => SetCamera("", CameraBlendStyle.Cut, time: 0));
        yield return null;
    }

    /// <summary>Returns a coroutine that cuts through black and hands the view to the player where it is.</summary>
    [DialogueCommand]
    public static IEnumerator CutToGameplayCameraHere()
    {
        if (currentCamera is not null) yield return ThroughBlack(static () => SwitchHere("", CameraBlendStyle.Cut, 0));
    }

    static void SwitchHere(string name, CameraBlendStyle style, float time) =>
        SwitchHere(() => SetCamera(name, style, time), time);

    static void SwitchHere(Action setCamera, float time)
    {
        var position = GetCurrentCameraPosition();
        setCamera();
        if (position is { } here) DragableCamera.Instance?.SetTargetPositionInstant(here, inactiveFor: time);
    }

    /// <summary>Changes the camera while the screen is black. One that is stopped in the dark clears it.</summary>
    /// <param name="preparation">An optional coroutine to wait for in the dark, before the cut.</param>
    static IEnumerator ThroughBlack(Action cut, IEnumerator? preparation = null)
    {
        var panel = UIManager.fadeToBlackPanel;
        bool isClearing = false;
        try
        {
            yield return panel.FadeToBlackRoutine();
            if (preparation is not null) yield return preparation;
            cut();
            isClearing = true;
            yield return panel.FadeFromBlackRoutine();
        }
        finally
        {
            if (!isClearing && panel.Exists()) panel.StartFadeFromBlack();
        }
    }
}
