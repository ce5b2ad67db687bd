using Engine;

namespace Game.Tests;

/// <summary>A note in the written music of the game.</summary>
/// <param name="Place">Where it is written: file and line, section and bar.</param>
/// <param name="Part">What its instrument plays in the section.</param>
/// <param name="Semitone">In semitones above C0.</param>
/// <param name="Start">In beats from the start of its section.</param>
/// <param name="End">In beats from the start of its section.</param>
sealed record ScoreNote(string Place, InstrumentPart Part, int Semitone, float Start, float End)
{
    static readonly string[] names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    /// <summary>The name of the sound that plays the note.</summary>
    public string Instrument => Part.Instrument.Name;

    public float Beats => End - Start;

    public override string ToString() => $"{Place}, {Instrument} {names[Semitone % names.Length]}{Semitone / names.Length}";
}

/// <summary>What all instruments of a tune play together in one of its sections.</summary>
sealed record ScorePassage(SectionPass Pass, List<ScoreNote> Notes)
{
    public Chord? GetChord(float beat) =>
        Pass.GetChord(new((int)(beat / Pass.BeatsPerBar), beat / Pass.BeatsPerBar % 1));

    /// <summary>Returns the notes of each melody, and as the last voice the lowest notes of the accompaniment.</summary>
    public IEnumerable<ScoreNote[]> GetVoices()
    {
        var parts = Notes.ToLookup(static note => note.Part.IsMelody);
        foreach (var melody in parts[true].GroupBy(static note => note.Part)) yield return [.. melody];

        var chords = parts[false].GroupBy(static note => note.Start);
        if (chords.Any()) yield return [.. chords.Select(static chord => chord.MinBy(static note => note.Semitone)!)];
    }
}

/// <summary>Reads the tunes among the sound recipes note by note, without rendering them.</summary>
static class ScoreReader
{
    /// <summary>Returns every tune, in the order of the files.</summary>
    public static IEnumerable<Performance> ReadTunes(IEnumerable<(string Name, string Text)> files) =>
        new SoundRecipeParser().Parse(files).OfType<Performance>();

    /// <summary>Returns every passage of a performance, in order of time.</summary>
    public static List<ScorePassage> Read(Performance tune)
    {
        var random = new Random(tune.Seed);     // chooses among the alternatives of a bar as it does for the listener
        var passages = new List<ScorePassage>();
        foreach (var (part, pass) in tune.Arrangement)
        {
            if (passages.Count == 0 || passages[^1].Pass != pass) passages.Add(new(pass, []));

            var notes = Read(part, pass, random).ToList();
            if (HasPitch(part)) passages[^1].Notes.AddRange(notes);
        }
        return passages;
    }

    static bool HasPitch(InstrumentPart part) =>
        !part.Bars.Any(static bar => bar.Alternatives.Any(static symbols => symbols.Contains("x")));

    static IEnumerable<ScoreNote> Read(InstrumentPart part, SectionPass pass, Random random)
    {
        const int Grid = 12;                    // of a beat; takes out the small random delays of a performance
        float beatsPerSecond = pass.BeatsPerMinute / 60;
        foreach (var note in part.GetNotes(pass with { Slowing = 0 }, random))
        {
            float start = MathF.Round((note.Start - pass.Start) * beatsPerSecond * Grid) / Grid;
            int bar = (int)(start / pass.BeatsPerBar) + 1;
            yield return new(
                Place: $"{part.Line}: section {pass.Section}, bar {bar}",
                Part: part,
                Semitone: ChromaticScale.ToSemitone(note.Pitch) - pass.Transposition,
                Start: start,
                End: start + note.Duration * beatsPerSecond);
        }
    }
}
