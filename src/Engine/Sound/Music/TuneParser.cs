namespace Engine;

/// <summary>
/// The parser and sequencer for a piece of music in a sound recipe file. A tune consists of sections, played in the
/// order that its "form" line gives; each section has chords and one line of bars for each instrument.
/// </summary>
sealed class TuneParser
{
    const float TailSeconds = 6;                // longer than any instrument rings
    const int Seed = 1;                         // fixed, so that a tune always renders the same samples

    readonly Dictionary<string, Section> sections = [];
    readonly List<(InstrumentPart Part, SectionPass Pass)> arrangement = [];
    SectionPass nextPass = new();               // carries the tune's settings and the time reached so far
    ReverbSettings? reverb;
    float restSeconds;                          // of silence before the tune begins again

    /// <summary>Parses the lines of a tune into an unrendered music clip.</summary>
    /// <param name="lines">The first line is the header, with options for the whole tune.</param>
    /// <exception cref="ContentError">The tune has an error.</exception>
    public static SoundClip Parse(string name, List<RecipeLine> lines, SoundRecipeParser recipes)
    {
        var tune = new TuneParser();
        var header = lines[0];
        while (header.TryTakeWord(out string option)) tune.ParseOption(option, header);

        tune.ParseBody(lines.Skip(1), recipes);
        if (tune.arrangement.Count == 0) throw header.Error($"'{name}' needs a 'form' at its end");

        float seconds = tune.nextPass.Start + tune.restSeconds;
        return new RecipeClip(name, seconds, TailSeconds, tune.reverb, tune.Schedule)
        {
            Arrangement = tune.arrangement,
        };
    }

    void ParseOption(string option, RecipeLine header)
    {
        var values = header.TakeValues();
        if (option == "room" && values is [var decaySeconds, var wetLevel])
        {
            reverb = new(decaySeconds.Max(), wetLevel.Max());
            return;
        }
        if (option == "rest" && values is [var seconds])
        {
            restSeconds = seconds.Max();
            return;
        }

        nextPass = (option, values) switch
        {
            ("tempo", [var value]) => nextPass with { BeatsPerMinute = value.Max() },
            ("beats", [var value]) => nextPass with { BeatsPerBar = (int)value.Max() },
            ("swing", [var value]) => nextPass with { Swing = value.Max() },
            ("loud", [var value]) => nextPass with { Volume = value.Max() },
            _ => throw header.UnknownOptionError("a tune", option, values),
        };
    }

    void ParseBody(IEnumerable<RecipeLine> lines, SoundRecipeParser recipes)
    {
        Section? section = null;
        foreach (var line in lines)
        {
            switch (line.Keyword)
            {
                case "form":
                    while (line.TryTakeWord(out string entry)) AppendPass(entry, line);
                    break;
                case "section":
                    section = new();
                    sections[line.TakeWord()] = section;
                    break;
                case var _ when section is null:
                    throw line.Error("a tune must begin with a 'section'");
                case "chords":
                    section.Chords = ParseChords(line);
                    break;
                default:
                    section.Parts.Add(new(line, recipes));
                    break;
            }
        }
    }

    static Chord[][] ParseChords(RecipeLine line)
    {
        return [.. line.Bars.Select(bar => Array.ConvertAll(bar, ParseChord))];

        Chord ParseChord(string symbol) => Chord.Parse(symbol) ?? throw line.Error($"there is no chord '{symbol}'");
    }

    /// <summary>Appends one play-through of a named section to the arrangement of a piece of music.</summary>
    /// <param name="entry">The section's name, optionally with a transposition in semitones: <c>A+2</c>.</param>
    void AppendPass(string entry, RecipeLine form)
    {
        string[] words = entry.Split('+');
        if (!sections.TryGetValue(words[0], out var section)) throw form.Error($"there is no section '{words[0]}'");

        int transposition = 0;
        if (words.Length > 1 && !int.TryParse(words[1], out transposition))
            throw form.Error($"'{words[1]}' is not a number of semitones");

        section.PassCount++;
        var pass = nextPass with
        {
            Section = entry,
            Number = section.PassCount,
            Transposition = transposition,
            BarCount = section.BarCount,
            Chords = section.Chords,
        };
        foreach (var part in section.Parts)
        {
            arrangement.Add((part, pass));

            // Enumerating the notes reports invalid ones now, rather than when the tune is first played.
            foreach (var _ in part.GetNotes(pass, new Random(Seed))) { }
        }

        nextPass = pass with { Start = pass.End };
    }

    List<ScheduledLayer> Schedule()
    {
        var schedule = new List<ScheduledLayer>();
        var random = new Random(Seed);
        foreach (var (part, pass) in arrangement)
        {
            foreach (var note in part.GetNotes(pass, random)) part.Instrument.Schedule(schedule, note, random);
        }
        return schedule;
    }

    /// <summary>A named section of a tune: its instrument parts and its chords, bar by bar.</summary>
    sealed class Section
    {
        public readonly List<InstrumentPart> Parts = [];
        public Chord[][] Chords = [];
        public int PassCount;                   // how often the form has played the section so far

        public int BarCount => Parts.Select(part => part.BarCount).Append(Chords.Length).Max();
    }
}
