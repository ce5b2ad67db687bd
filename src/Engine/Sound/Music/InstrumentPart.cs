namespace Engine;

/// <summary>The bars that one instrument plays in a section of a tune. They repeat until the section ends.</summary>
sealed class InstrumentPart
{
    const string Rest = ".";
    const string Tie = "-";

    // Small random variations keep the music from sounding mechanical.
    const float TimingJitterSeconds = 0.006f;
    const float MinVelocity = 0.94f, VelocityRange = 0.12f;
    const float OffbeatVolume = 0.85f;          // for every note but the one on the bar's first beat

    // Each phrase swells towards its middle and eases again. Its last note ends early, to breathe before the next one.
    const int PhraseBars = 4;
    const float LoudestBar = 1.5f;              // just before the middle, so that a long last note is soft already
    const float MelodySwell = 0.3f, AccompanimentSwell = 0.15f;     // how far the volume rises above its mean
    const float BreathSeconds = 0.15f;
    const float MaxBreath = 0.25f;              // as a fraction of the last note

    readonly ScoreBar[] bars;
    readonly int lowestChordTone = ChromaticScale.ToSemitone(ChromaticScale.C4);
    readonly int transposition;                 // in semitones
    readonly float volume = 1;
    readonly float pan;
    readonly float chance = 1;
    readonly RecipeValue[] passes = [];         // the passes of the section in which the part can play; empty for all

    /// <summary>Parses an instrument's line in a section of a tune.</summary>
    /// <param name="instrument">The name of the sound that plays the line.</param>
    public InstrumentPart(string instrument, RecipeLine line, SoundRecipeParser recipes)
    {
        Line = line;
        Instrument = recipes.GetSound(instrument, line);
        bars = line.Bars;

        while (line.TryTakeWord(out string option))
        {
            if (option == "plays")
            {
                Phrase = line.TakeWord();
                bars = recipes.GetPhrase(Phrase, line);
                continue;
            }

            var values = line.TakeValues();
            switch (option, values)
            {
                case ("from", [var pitch]):
                    lowestChordTone = ChromaticScale.ToSemitone(pitch.Max());
                    break;
                case ("up", [var semitones]):
                    transposition = (int)semitones.Max();
                    break;
                case ("loud", [var value]):
                    volume = value.Max();
                    break;
                case ("pan", [var value]):
                    pan = value.Max();
                    break;
                case ("pass", { Length: > 0 }):
                    passes = values;
                    break;
                case ("chance", [var value]):
                    chance = value.Max();
                    break;
                default:
                    throw line.UnknownOptionError("a line of music", option, values);
            }
        }
        if (bars.Length == 0) throw line.Error("this line has no bars; a bar begins with |");

        IsMelody = bars.SelectMany(static bar => bar.Alternatives).SelectMany(static symbols => symbols)
            .Any(static symbol => ChromaticScale.TryParseNote(symbol, out _));
    }

    /// <summary>The line of the recipe file in which the part is written.</summary>
    public RecipeLine Line { get; }

    /// <summary>The name of the shared phrase that an instrument plays in a tune, or null for bars of its own.</summary>
    public string? Phrase { get; }

    public SoundRecipe Instrument { get; }
    public IReadOnlyList<ScoreBar> Bars => bars;

    /// <summary>Whether an instrument in a tune plays written notes, and not just the tones of the chords.</summary>
    public bool IsMelody { get; }

    /// <summary>Returns whether the instrument can play in one play-through of its section of a tune.</summary>
    public bool CanPlayIn(SectionPass pass) =>
        passes.Length == 0 || passes.Any(range => range.From.Low <= pass.Number && pass.Number <= range.From.High);

    /// <summary>Decides whether an instrument that is only heard now and then plays this time.</summary>
    public bool DrawPresence(Random random) => chance >= 1 || random.NextSingle() < chance;

    /// <summary>Reads all notes of an instrument's line in a section of a tune.</summary>
    /// <exception cref="ContentError">A bar contains a symbol that is not a note.</exception>
    public void Check(SectionPass pass)
    {
        for (int bar = 0; bar < pass.BarCount; bar++)
        {
            foreach (string[] symbols in bars[bar % bars.Length].Alternatives)
            {
                for (int i = 0; i < symbols.Length; i++)
                {
                    if (symbols[i] is Rest or Tie) continue;

                    var chord = pass.GetChord(new(bar, (float)i / symbols.Length));
                    foreach (string tone in symbols[i].Split('+')) ParseTone(tone, chord);
                }
            }
        }
    }

    /// <summary>Enumerates the notes that this instrument plays in one play-through of its section of a tune.</summary>
    public IEnumerable<Note> GetNotes(SectionPass pass, Random random)
    {
        // A note is returned when the next symbol ends it. One more bar, a rest, ends the last note.
        string heldSymbol = Rest;
        var heldSince = new BarPosition(0, 0);
        for (int bar = 0; bar <= pass.BarCount; bar++)
        {
            string[] symbols = bar < pass.BarCount ? bars[bar % bars.Length].Choose(random) : [Rest];
            for (int i = 0; i < symbols.Length; i++)
            {
                if (symbols[i] == Tie) continue;

                var position = new BarPosition(bar, (float)i / symbols.Length);
                if (heldSymbol != Rest)
                {
                    foreach (string tone in heldSymbol.Split('+'))
                        yield return CreateNote(tone, heldSince, position, pass, random);
                }
                heldSymbol = symbols[i];
                heldSince = position;
            }
        }
    }

    Note CreateNote(string tone, BarPosition from, BarPosition to, SectionPass pass, Random random)
    {
        float accent = from.Fraction == 0 ? 1 : OffbeatVolume;
        float velocity = accent * (MinVelocity + VelocityRange * random.NextSingle());
        float jitter = TimingJitterSeconds * (random.NextSingle() * 2 - 1);
        float start = pass.GetSeconds(from);
        int semitone = ParseTone(tone, pass.GetChord(from)) + transposition + pass.Transposition;

        return new(
            Start: MathF.Max(start + jitter, 0),
            Pitch: ChromaticScale.ToHertz(semitone),
            Duration: ShortenForBreath(pass.GetSeconds(to) - start, to),
            Volume: pass.Volume * volume * velocity * GetSwell(from),
            Pan: pan);
    }

    /// <summary>Returns the factor by which the phrasing changes the volume of a note that begins here.</summary>
    float GetSwell(BarPosition start)
    {
        float barsFromLoudest = start.Bar + start.Fraction - LoudestBar;
        return 1 + (IsMelody ? MelodySwell : AccompanimentSwell) * MathF.Cos(MathF.Tau * barsFromLoudest / PhraseBars);
    }

    /// <summary>Returns a note's duration in seconds, less the time for a breath if a phrase ends with it.</summary>
    static float ShortenForBreath(float seconds, BarPosition end)
    {
        bool endsPhrase = end.Fraction == 0 && end.Bar % PhraseBars == 0;
        return endsPhrase ? seconds - MathF.Min(BreathSeconds, seconds * MaxBreath) : seconds;
    }

    /// <summary>
    /// Converts a symbol in a bar of a tune to a pitch in semitones above C0. The symbol is a note name, the number of
    /// a chord tone, the chord's bass (b) or fifth (f), or an unpitched beat (x).
    /// </summary>
    int ParseTone(string tone, Chord? chord) => tone switch
    {
        "x" => ChromaticScale.ToSemitone(ChromaticScale.A4),
        _ when ChromaticScale.TryParseNote(tone, out float hertz) => ChromaticScale.ToSemitone(hertz),
        "b" when chord is not null => chord.GetBass(lowestChordTone),
        "f" when chord is not null => chord.GetFifth(lowestChordTone),
        _ when chord is not null && int.TryParse(tone, out int n) && n > 0 => chord.GetTone(n, lowestChordTone),
        _ => throw Line.Error($"'{tone}' is not a note or a tone of a chord"),
    };
}
