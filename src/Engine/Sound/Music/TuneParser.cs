namespace Engine;

/// <summary>
/// The parser for a piece of music in a sound recipe file. A tune consists of sections, played in the order that its
/// "form" line gives; each section has chords and lines of bars for the instruments.
/// </summary>
sealed class TuneParser(SoundRecipeParser recipes)
{
    const int Seed = 1;

    readonly Dictionary<string, Section> sections = [];

    /// <summary>Parses the lines of a tune into an unrendered music clip.</summary>
    /// <param name="lines">The first line is the header, with options for the whole tune.</param>
    /// <exception cref="ContentError">The tune has an error.</exception>
    public static SoundClip Parse(string name, List<RecipeLine> lines, SoundRecipeParser recipes)
    {
        var tune = new Tune(name);
        var header = lines[0];
        while (header.TryTakeWord(out string option)) ParseOption(tune, option, header);

        var parser = new TuneParser(recipes);
        parser.ParseBody(lines.Skip(1), tune);
        if (tune.Forms.Count == 0) throw header.Error($"'{name}' needs a 'form' at its end");

        foreach (var section in parser.sections.Values) section.Check();
        return tune.Perform(Seed);
    }

    static void ParseOption(Tune tune, string option, RecipeLine header)
    {
        var values = header.TakeValues();
        switch (option, values)
        {
            case ("tempo", [var beatsPerMinute]):
                tune.BeatsPerMinute = beatsPerMinute;
                break;
            case ("beats", [var beats]):
                tune.BeatsPerBar = beats;
                break;
            case ("swing", [var fraction]):
                tune.Swing = fraction;
                break;
            case ("loud", [var volume]):
                tune.Volume = volume;
                break;
            case ("slowing", [var share]):
                tune.Slowing = share;
                break;
            case ("rest", [var seconds]):
                tune.RestSeconds = seconds;
                break;
            case ("room", [var decaySeconds, var wetLevel]):
                tune.Reverb = new(decaySeconds.Max(), wetLevel.Max());
                break;
            default:
                throw header.UnknownOptionError("a tune", option, values);
        }
    }

    void ParseBody(IEnumerable<RecipeLine> lines, Tune tune)
    {
        Section? section = null;
        foreach (var line in lines)
        {
            switch (line.Keyword)
            {
                case "form":
                    tune.Forms.AddRange(ParseForms(line));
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
                case "or" or "with" when section.Turns.Count == 0:
                    throw line.Error($"'{line.Keyword}' needs a line of music above it");
                case "or":
                    section.Turns[^1].Add([new(line.TakeWord(), line, recipes)]);
                    break;
                case "with":
                    section.Turns[^1][^1].Add(new(line.TakeWord(), line, recipes));
                    break;
                default:
                    section.Turns.Add([[new(line.Keyword, line, recipes)]]);
                    break;
            }
        }
    }

    static Chord[][] ParseChords(RecipeLine line)
    {
        return [.. line.Bars.Select(ParseBar)];

        Chord[] ParseBar(ScoreBar bar) => bar.Alternatives is [var symbols]
            ? Array.ConvertAll(symbols, ParseChord)
            : throw line.Error("chords have no alternatives, because all instruments follow them");

        Chord ParseChord(string symbol) => Chord.Parse(symbol) ?? throw line.Error($"there is no chord '{symbol}'");
    }

    /// <summary>Parses the order in which the sections of a tune are played, or several orders to choose from.</summary>
    List<List<FormEntry>> ParseForms(RecipeLine line)
    {
        List<List<FormEntry>> forms = [[]];
        while (line.TryTakeWord(out string word))
        {
            if (word == ScoreBar.Separator) forms.Add([]);
            else forms[^1].Add(ParseFormEntry(word, line));
        }
        return forms.TrueForAll(static form => form.Count > 0) ? forms : throw line.Error("a form needs a section");
    }

    /// <param name="entry">The section's name, optionally with a transposition in semitones: <c>A+2</c>.</param>
    FormEntry ParseFormEntry(string entry, RecipeLine form)
    {
        string[] words = entry.Split('+');
        if (!sections.TryGetValue(words[0], out var section)) throw form.Error($"there is no section '{words[0]}'");

        int transposition = 0;
        if (words.Length > 1 && !int.TryParse(words[1], out transposition))
            throw form.Error($"'{words[1]}' is not a number of semitones");

        return new(entry, section, transposition);
    }
}
