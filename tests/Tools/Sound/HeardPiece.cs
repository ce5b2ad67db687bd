using Engine;

namespace Game.Tests;

/// <summary>Adds up which parts of a piece of music were heard.</summary>
public sealed class HeardPiece
{
    const int OpeningFrames = 2 * Mixer.SampleRate;         // about a bar

    readonly SoundClip piece;
    readonly string[] names;                    // of the sections
    readonly int[] starts, ends;
    readonly long[] heardFrames;

    /// <param name="piece">The clip of a tune.</param>
    public HeardPiece(SoundClip piece)
    {
        this.piece = piece;
        SectionPass[] sections = [.. ((Performance)piece).Arrangement.Select(static entry => entry.Pass).Distinct()];
        names = Array.ConvertAll(sections, static section => section.Section);
        starts = Array.ConvertAll(sections, static section => (int)(section.Start * Mixer.SampleRate));
        ends = Array.ConvertAll(sections, static section => (int)(section.End * Mixer.SampleRate));
        heardFrames = new long[sections.Length];
    }

    public string Name => piece.Name;

    public double Seconds => (double)heardFrames.Sum() / Mixer.SampleRate;

    /// <summary>How often each section was heard, in the order of the piece. Half a section counts as half.</summary>
    public IEnumerable<(string Name, double Times)> Sections =>
        names.Select((name, i) => (name, (double)heardFrames[i] / (ends[i] - starts[i])));

    /// <summary>
    /// Notes that the piece was heard from one sample frame to another. If that is an earlier one, it has begun again.
    /// Returns whether its opening has just been heard.
    /// </summary>
    public bool Hear(int from, int to)
    {
        if (to < from) return Hear(from, piece.Frames) | Hear(0, to);

        for (int i = 0; i < starts.Length; i++)
            heardFrames[i] += Math.Max(0, Math.Min(to, ends[i]) - Math.Max(from, starts[i]));

        return from < OpeningFrames && to >= OpeningFrames;
    }
}
