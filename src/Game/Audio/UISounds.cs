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

    /// <summary>Plays the sound of a control to which the pointer or the focus comes.</summary>
    /// <param name="state">The control's new state. Only a hovered control makes a sound.</param>
    public static void PlayHover(ControlState state)
    {
        if (state is ControlState.Hover) Play(ControllerManager.IsUsingPointer ? "sound_Hover" : "sound_Focus");
    }

    /// <summary>Plays a UI sound effect. Does nothing if no such asset is loaded, as during start-up.</summary>
    public static void Play(string effect)
    {
        if (!CMSManager.TryGetFirstByPath<AudioEffect>(effect, out var sound)) return;

        bool isTooSoon = Clock.UnscaledTime - lastPlayTime < MinIntervalSeconds;
        if (isTooSoon) lastPlayback.Stop();

        lastPlayback = sound.Play();
        lastPlayTime = Clock.UnscaledTime;
    }
}
