using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Plays the sound effects of the UI by asset name, such as "sound_Press". When several are triggered at
/// almost the same moment, only the last one is heard.
/// </summary>
public static class UISounds
{
    const float MinIntervalSeconds = 0.05f;     // a sound is cut off if the next one follows sooner than this

    static AudioPoolContext lastPlayback;
    static double lastPlayTime;
    static Vector2 lastHoverPosition;

    static bool IsTooSoon => Clock.UnscaledTime - lastPlayTime < MinIntervalSeconds;

    /// <summary>
    /// Plays the sound of a control to which the pointer or the focus has come. It is silent if the control has come to
    /// a resting pointer, and never cuts off another sound, such as that of a screen which opens and takes the focus.
    /// </summary>
    /// <param name="state">The control's new state. Only a hovered control makes a sound.</param>
    public static void PlayHover(ControlState state)
    {
        if (state is not ControlState.Hover || IsTooSoon) return;

        bool isPointer = ControllerManager.IsUsingPointer;
        if (isPointer && Pointer.Position == lastHoverPosition) return;

        lastHoverPosition = Pointer.Position;
        Play(isPointer ? "sound_Hover" : "sound_Focus");
    }

    /// <summary>Plays a UI sound effect. Does nothing if no such asset is loaded, as during start-up.</summary>
    public static void Play(string effect)
    {
        if (!CMSManager.TryGetFirstByPath<AudioEffect>(effect, out var sound)) return;

        if (IsTooSoon) lastPlayback.Stop();

        lastPlayback = sound.Play();
        lastPlayTime = Clock.UnscaledTime;
    }
}
