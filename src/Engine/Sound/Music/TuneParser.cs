namespace Engine;

/// <summary>
/// Reads a piece of music: sections of bars, one after another as "form" says. Each line of a section is played by a sound,
/// and every bar is divided evenly among the notes that stand in it.
/// </summary>
sealed class TuneParser
{
    sealed class Section
    {
        public readonly List<InstrumentPart> Lines = [];
        public Chord[][] Chords = [];
        public int Passes;
        public int BarCount => Lines.Select(line => line.BarCount).Append(Chords.Length).Max();
    }

    const float TailSeconds = 6;            // longer than any instrument rings

    readonly Dictionary<string, Section> sections = [];
    readonly List<(InstrumentPart Line, SectionPass Passage)> order = [];
    SectionPass next = new();
    Room? room;

    /// <param name="lines">The first one says how the whole is played.</param>
    public static SoundClip Read(string name, List<RecipeLine> lines, SoundRecipeParser sounds)
    {
        var tune = new TuneParser();
        while (lines[0].TryTakeWord(out string word)) tune.SetWhole(word, lines[0]);
        Section? section = null;
        foreach (var line in lines.Skip(1))
        {
            if (line.Verb == "form") tune.Play(line);
            else if (line.Verb == "section") tune.sections[line.TakeWord()] = section = new();
            else Add(line, section ?? throw line.Error("music begins with a 'section'"), sounds);
        }
        if (tune.order.Count == 0) throw lines[0].Error($"'{name}' needs a 'form' at its end");
        return new RecipeClip(name, tune.next.Start, TailSeconds, tune.room, tune.Write);
    }

    List<Part> Write()
    {
        var (parts, chance) = (new List<Part>(), new Random(1));
        foreach (var (line, passage) in order)
            foreach (var note in line.Play(passage, chance)) line.Player.Write(parts, note, chance);
        return parts;
    }

    void SetWhole(string word, RecipeLine line)
    {
        var numbers = line.TakeNumbers();
        switch (word, numbers)
        {
            case ("tempo", [var value]): next = next with { BeatsPerMinute = value.Most() }; break;
            case ("beats", [var value]): next = next with { Beats = (int)value.Most() }; break;
            case ("swing", [var value]): next = next with { Swing = value.Most() }; break;
            case ("loud", [var value]): next = next with { Loudness = value.Most() }; break;
            case ("room", [var seconds, var share]): room = new(seconds.Most(), share.Most()); break;
            default: throw line.Error($"a tune does not know '{word}' with {numbers.Length} numbers");
        }
    }

    static void Add(RecipeLine line, Section section, SoundRecipeParser sounds)
    {
        if (line.Verb != "chords") section.Lines.Add(new(line, sounds));
        else section.Chords = [.. line.Bars.Select(bar => Array.ConvertAll(bar, chord => Chord.Find(chord) ?? throw line.Error($"there is no chord '{chord}'")))];
    }

    /// <summary>Plays sections one after another: <c>A B A+2</c>, the last one two steps higher.</summary>
    void Play(RecipeLine form)
    {
        while (form.TryTakeWord(out string word))
        {
            string[] name = word.Split('+');
            if (!sections.TryGetValue(name[0], out var section)) throw form.Error($"there is no section '{name[0]}'");
            int shift = name.Length == 1 ? 0 : int.TryParse(name[1], out int steps) ? steps : throw form.Error($"'{name[1]}' is no number of steps");
            next = next with { Number = ++section.Passes, Steps = shift, Bars = section.BarCount, Chords = section.Chords };
            foreach (var line in section.Lines)
            {
                order.Add((line, next));
                foreach (var _ in line.Play(next, new(1))) { }      // finds what is no note
            }
            next = next with { Start = next.SecondsAt(new(section.BarCount, 0)) };
        }
    }
}
