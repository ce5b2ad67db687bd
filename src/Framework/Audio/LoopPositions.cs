using Engine;

namespace Framework;

/// <summary>
/// Remembers where looping sounds were left. Each goes on there the next time, so that in the course of some days all of
/// a piece of music is heard, and not its beginning over and over.
/// </summary>
static class LoopPositions
{
    static readonly Dictionary<string, (SoundClip Clip, int Frame)> positions = [];     // by the name of the clip

    /// <summary>Notes how far the sound of a voice has come, if it is a loop.</summary>
    public static void Remember(Voice voice)
    {
        if (voice is { Loop: true, Clip: { } clip }) positions[clip.Name] = (clip, voice.ClipFrame);
    }

    /// <summary>Lets a piece of music that is heard to its end begin anew the next time.</summary>
    public static void Forget(SoundClip clip) => positions.Remove(clip.Name);

    /// <summary>Returns whether a piece of music was left before its last section.</summary>
    public static bool IsUnfinished(SoundClip piece) =>
        positions.TryGetValue(piece.Name, out var left) && left.Clip.FindEntrance(left.Frame) < left.Clip.Frames;

    /// <summary>
    /// Returns the clip with which a loop starts, and the sample frame. Music goes on with the next section of the same
    /// performance, or is performed anew if that was the last. If the loop is still fading out, it starts where it is
    /// just now, so that both are heard as one.
    /// </summary>
    public static (SoundClip Clip, int Frame) Find(SoundClip loop)
    {
        if (AudioSourcePool.FindLoop(loop.Name) is { } voice) return (voice.Clip!, voice.ClipFrame);
        if (!positions.TryGetValue(loop.Name, out var left)) return (MusicProgramme.Perform(loop), 0);

        int entrance = left.Clip.FindEntrance(left.Frame);
        return entrance < left.Clip.Frames ? (left.Clip, entrance) : (MusicProgramme.Perform(loop), 0);
    }
}
