using System.Collections;
using Engine;
using Framework;

namespace Game;

// The changes of camera that scripts ask for by the name of a blend style. A name that is no style changes nothing, but
// the dialogue waits all the same.
public sealed partial class CutsceneCamera
{
    /// <summary>Blends to the camera of a name. The dialogue goes on at once.</summary>
    [DialogueCommand]
    public static void SetCameraNotAwaited(
        [CameraName] string cameraName, [NameOf<CameraBlendStyle>] string styleName, float time) =>
        SetCameraString(cameraName, styleName, time);

    /// <summary>Blends to the camera of a name, and waits as long as that takes.</summary>
    [DialogueCommand]
    public static IEnumerator SetCamera(
        [CameraName] string cameraName, [NameOf<CameraBlendStyle>] string styleName, float time)
    {
        SetCameraString(cameraName, styleName, time);
        yield return new Seconds(time);
    }

    /// <summary>Blends to the camera of a name, leaves the drag camera where the view was, and waits.</summary>
    [DialogueCommand]
    public static IEnumerator SetCameraHere(
        [CameraName] string cameraName, [NameOf<CameraBlendStyle>] string styleName, float time)
    {
        SwitchHere(() => SetCameraString(cameraName, styleName, time), time);
        yield return new Seconds(time);
    }

    /// <summary>Blends back to the player's drag camera, and waits as long as that takes.</summary>
    [DialogueCommand]
    public static IEnumerator ToGameplayCamera([NameOf<CameraBlendStyle>] string styleName, float time) =>
        SetCamera("", styleName, time);

    /// <summary>Blends back to the player's drag camera, which stands where the view was, and waits.</summary>
    [DialogueCommand]
    public static IEnumerator ToGameplayCameraHere([NameOf<CameraBlendStyle>] string styleName, float time)
    {
        SwitchHere(() => SetCameraString("", styleName, time), time);
        yield return new RealSeconds(time);
    }

    /// <summary>Does what <see cref="SetCamera(string, CameraBlendStyle, float)"/> does, if the style exists.</summary>
    public static void SetCameraString(string cameraName, string styleName, float time)
    {
        if (Enum.TryParse<CameraBlendStyle>(styleName, ignoreCase: true, out var style))
            SetCamera(cameraName, style, time);
    }
}
