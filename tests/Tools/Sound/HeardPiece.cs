using Engine;

namespace Game.Tests;

/// <summary>Adds up which parts of one performance of a piece of music were heard.</summary>
public sealed class HeardPiece
{
    const int OpeningFrames = 2 * Mixer.SampleRate;         // about a bar

    readonly Performance piece;
    readonly SectionPass[] sections;
    readonly long[] heardFrames;                // of each section

    /// <param name="piece">The clip of a tune.</param>
    public HeardPiece(SoundClip piece)
    {
        this.piece = (Performance)piece;
        sections = [.. this.piece.Arrangement.Select(static entry => entry.Pass).Distinct()];
        heardFrames = new long[sections.Length];
    }

    public string Name => piece.Name;

    public double Seconds => (double)heardFrames.Sum() / Mixer.SampleRate;

    /// <summary>How often each section was heard, in the order of the piece. Half a section counts as half.</summary>
    public IEnumerable<(string Name, double Times)> Sections =>
        sections.Select((section, i) => (section.Section, GetTimes(i)));

    /// <summary>How often each shared tune was heard, whoever played it.</summary>
    public IEnumerable<(string Name, double Times)> Tunes =>
        from entry in piece.Arrangement.DistinctBy(static entry => (entry.Pass, entry.Part.Phrase))
        where entry.Part is { Phrase: not null, IsMelody: true }
        select (entry.Part.Phrase, GetTimes(Array.IndexOf(sections, entry.Pass)));

    /// <summary>Returns the share of its notes that this performance has in common with another of the same piece.</summary>
    public double CompareWith(HeardPiece other)
    {
        var notes = ReadNotes();
        return (double)notes.Intersect(other.ReadNotes()).Count() / notes.Count;
    }

    /// <summary>
    /// Notes that the piece was heard from one sample frame to another. If that is an earlier one, it has begun again.
    /// Returns whether its opening has just been heard.
    /// </summary>
    public bool Hear(int from, int to)
    {
        if (to < from) return Hear(from, piece.Frames) | Hear(0, to);

        for (int i = 0; i < sections.Length; i++)
        {
            int start = Mixer.ToFrames(sections[i].Start), end = Mixer.ToFrames(sections[i].End);
            heardFrames[i] += Math.Max(0, Math.Min(to, end) - Math.Max(from, start));
        }
        return from < OpeningFrames && to >= OpeningFrames;
    }

    double GetTimes(int section) =>
        (double)heardFrames[section] / Mixer.ToFrames(sections[section].End - sections[section].Start);

    HashSet<(int Section, string Instrument, int Semitone, float Beat)> ReadNotes() =>
    [
        .. ScoreReader.Read(piece).SelectMany((passage, section) =>
            passage.Notes.Select(note => (section, note.Instrument, note.Semitone, note.Start))),
    ];
}
