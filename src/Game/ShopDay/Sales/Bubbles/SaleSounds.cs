using Engine;
using Framework;

namespace Game;

/// <summary>Plays the sounds of sale bubbles. Unlike UI sounds, they may ring together.</summary>
static class SaleSounds
{
    /// <summary>Plays a sound effect from the side of the screen on which an element is.</summary>
    /// <param name="semitones">How much higher than usual the sound is played.</param>
    public static void Play(string effect, UIObject element, float semitones = 0)
    {
        var playback = CMSManager.Get<AudioEffect>(effect).PlayAtUITransform(element);
        if (playback.AudioSource is { } voice) voice.Pitch *= MathF.Pow(2, semitones / 12);
    }
}
