using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Plays the sound effects of the UI by asset name, such as "sound_Press". When several are triggered at
/// almost the same moment, only one is heard: the last, unless that is a minor one.
/// </summary>
public static class UISounds
{
    const float MinIntervalSeconds = 0.05f;     // a sound is cut off if the next one follows sooner than this

    static AudioPoolContext lastPlayback;
    static double lastPlayTime;
    static Vector2 lastHoverPosition;

    /// <summary>
    /// Plays the sound of a control to which the pointer or the focus has come, unless the control has come to a
    /// resting pointer.
    /// </summary>
    /// <param name="state">The control's new state. Only a hovered control makes a sound.</param>
    public static void PlayHover(ControlState state)
    {
        if (state is not ControlState.Hover) return;

        bool isPointer = ControllerManager.IsUsingPointer;
        if (isPointer && Pointer.Position == lastHoverPosition) return;

        lastHoverPosition = Pointer.Position;
        Play(isPointer ? "sound_Hover" : "sound_Focus", isMinor: true);
    }

    /// <summary>Plays a UI sound effect. Does nothing if no such asset is loaded, as during start-up.</summary>
    /// <param name="isMinor">Whether the sound gives way to one that has just begun, instead of cutting it off.</param>
    public static void Play(string effect, bool isMinor = false)
    {
        if (!CMSManager.TryGetFirstByPath<AudioEffect>(effect, out var sound)) return;

        bool isTooSoon = Clock.UnscaledTime - lastPlayTime < MinIntervalSeconds;
        if (isTooSoon && isMinor) return;
        if (isTooSoon) lastPlayback.Stop();

        lastPlayback = sound.Play();
        lastPlayTime = Clock.UnscaledTime;
    }
}
