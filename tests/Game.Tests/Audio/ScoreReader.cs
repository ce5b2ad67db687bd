using Engine;

namespace Game.Tests;

/// <summary>A note in the written music of the game.</summary>
/// <param name="Place">Where it is written: file and line, tune, section, bar and instrument.</param>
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
sealed class ScoreReader
{
    readonly SoundRecipeParser recipes = new();
    readonly Dictionary<string, List<ContentLine>> sections = [];       // of the tune that is being read
    string tune = "";
    SectionPass settings = new();

    /// <summary>Returns every passage of every tune, in the order of the files.</summary>
    public IEnumerable<ScorePassage> Read(IReadOnlyCollection<(string Name, string Text)> files)
    {
        foreach (var _ in recipes.Parse(files)) { }                     // collects the instruments and phrases

        List<ContentLine> section = [];
        foreach (var line in files.SelectMany(static file => ContentLine.ReadAll(file.Name, file.Text)))
        {
            switch (line.Words[0])
            {
                case "tune":
                    BeginTune(new(line));
                    break;
                case "section":
                    sections[line.Words[1]] = section = [];
                    break;
                case "form":
                    foreach (var (name, count) in line.Words.Skip(1).CountBy(static entry => entry.Split('+')[0]))
                    {
                        for (int pass = 1; pass <= count; pass++) yield return ReadPassage(name, pass);
                    }
                    break;
                default:
                    section.Add(line);
                    break;
            }
        }
    }

    void BeginTune(RecipeLine header)
    {
        tune = header.TakeWord();
        sections.Clear();
        settings = new();
        while (header.TryTakeWord(out string option))
        {
            float value = header.TakeValues()[0].Max();
            if (option == "tempo") settings = settings with { BeatsPerMinute = value };
            if (option == "beats") settings = settings with { BeatsPerBar = (int)value };
        }
    }

    ScorePassage ReadPassage(string section, int number)
    {
        var lines = sections[section].ToLookup(static line => line.Words[0] == "chords");
        var chords = lines[true].SelectMany(static line => new RecipeLine(line).Bars)
            .Select(static bar => Array.ConvertAll(bar, static symbol => Chord.Parse(symbol)!))
            .ToArray();
        var parts = lines[false].Where(static line => !line.Words.Contains("x"))        // those have no pitch
            .ToDictionary(static line => line, line => new InstrumentPart(new(line), recipes));

        var pass = settings with
        {
            Number = number,
            Chords = chords,
            BarCount = parts.Values.Select(static part => part.BarCount).Append(chords.Length).Max(),
        };
        return new(pass, [.. parts.SelectMany(it => ReadNotes(it.Value, pass, it.Key, $"{tune}, section {section}"))]);
    }

    static IEnumerable<ScoreNote> ReadNotes(InstrumentPart part, SectionPass pass, ContentLine line, string place)
    {
        const int Grid = 12;                    // of a beat; takes out the small random delays of a performance
        float beatsPerSecond = pass.BeatsPerMinute / 60;
        foreach (var note in part.GetNotes(pass, new Random(1)))
        {
            float start = MathF.Round(note.Start * beatsPerSecond * Grid) / Grid;
            int bar = (int)(start / pass.BeatsPerBar) + 1;
            yield return new(
                Place: $"{line}: {place}, bar {bar}, {line.Words[0]}",
                Semitone: ChromaticScale.ToSemitone(note.Pitch),
                Start: start,
                End: start + note.Duration * beatsPerSecond);
        }
    }
}
