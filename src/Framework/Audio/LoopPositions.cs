using Engine;

namespace Framework;

/// <summary>
/// Remembers where looping sounds were left. Each goes on there the next time, so that in the course of some days all of
/// a piece of music is heard, and not its beginning over and over.
/// </summary>
static class LoopPositions
{
    /// <summary>A loop that was left with less than this to go begins again.</summary>
    const int ShortestRestFrames = 20 * Mixer.SampleRate;

    static readonly Dictionary<SoundClip, int> frames = [];

    /// <summary>Notes how far the sound of a voice has come, if it is a loop.</summary>
    public static void Remember(Voice voice)
    {
        if (voice is { Loop: true, Clip: { } clip }) frames[clip] = voice.ClipFrame;
    }

    /// <summary>Returns the sample frame at which a loop starts.</summary>
    public static int Find(SoundClip clip)
    {
        int frame = frames.GetValueOrDefault(clip);
        return frame <= clip.Frames - ShortestRestFrames ? frame : 0;
    }
}
