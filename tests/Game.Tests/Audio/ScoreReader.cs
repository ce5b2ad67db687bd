using Engine;

namespace Game.Tests;

/// <summary>A note in the written music of the game.</summary>
/// <param name="Place">Where it is written: file and line, section, bar and instrument.</param>
/// <param name="Semitone">In semitones above C0.</param>
/// <param name="Start">In beats from the start of its section.</param>
/// <param name="End">In beats from the start of its section.</param>
sealed record ScoreNote(string Place, int Semitone, float Start, float End)
{
    static readonly string[] names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    public float Beats => End - Start;

    public override string ToString() => $"{Place} {names[Semitone % names.Length]}{Semitone / names.Length}";
}

/// <summary>What all instruments of a tune play together in one of its sections.</summary>
sealed record ScorePassage(SectionPass Pass, List<ScoreNote> Notes)
{
    public Chord? GetChord(float beat) =>
        Pass.GetChord(new((int)(beat / Pass.BeatsPerBar), beat / Pass.BeatsPerBar % 1));
}

/// <summary>Reads the tunes among the sound recipes note by note, without rendering them.</summary>
static class ScoreReader
{
    /// <summary>Returns every tune, in the order of the files.</summary>
    public static IEnumerable<RecipeClip> ReadTunes(IEnumerable<(string Name, string Text)> files) =>
        new SoundRecipeParser().Parse(files).OfType<RecipeClip>().Where(static clip => clip.Arrangement.Count > 0);

    /// <summary>Returns every passage of a tune, in the order of its form.</summary>
    public static IEnumerable<ScorePassage> Read(RecipeClip tune) =>
        from passage in tune.Arrangement.GroupBy(static entry => entry.Pass, static entry => entry.Part)
        select new ScorePassage(passage.Key, [.. passage.Where(HasPitch).SelectMany(it => Read(it, passage.Key))]);

    static bool HasPitch(InstrumentPart part) => !part.Line.Bars.Any(static bar => bar.Contains("x"));

    static IEnumerable<ScoreNote> Read(InstrumentPart part, SectionPass pass)
    {
        const int Grid = 12;                    // of a beat; takes out the small random delays of a performance
        float beatsPerSecond = pass.BeatsPerMinute / 60;
        foreach (var note in part.GetNotes(pass, new Random(1)))
        {
            float start = MathF.Round((note.Start - pass.Start) * beatsPerSecond * Grid) / Grid;
            int bar = (int)(start / pass.BeatsPerBar) + 1;
            yield return new(
                Place: $"{part.Line}: section {pass.Section}, bar {bar}, {part.Line.Keyword}",
                Semitone: ChromaticScale.ToSemitone(note.Pitch) - pass.Transposition,
                Start: start,
                End: start + note.Duration * beatsPerSecond);
        }
    }
}
