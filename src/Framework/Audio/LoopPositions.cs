using Engine;

namespace Framework;

/// <summary>
/// Remembers where looping sounds were left. Each goes on there the next time, so that in the course of some days all of
/// a piece of music is heard, and not its beginning over and over.
/// </summary>
static class LoopPositions
{
    static readonly Dictionary<SoundClip, int> frames = [];

    /// <summary>Notes how far the sound of a voice has come, if it is a loop.</summary>
    public static void Remember(Voice voice)
    {
        if (voice is { Loop: true, Clip: { } clip }) frames[clip] = voice.ClipFrame;
    }

    /// <summary>
    /// Returns the sample frame at which a loop starts. If it is still fading out, that is where it is just now, so
    /// that both are heard as one.
    /// </summary>
    public static int Find(SoundClip clip) =>
        AudioSourcePool.FindLoop(clip)?.ClipFrame ?? frames.GetValueOrDefault(clip);
}
