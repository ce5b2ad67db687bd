namespace Engine;

/// <summary>What one player does in a section. Its bars are repeated until the section ends.</summary>
sealed class InstrumentPart
{
    const float Haste = 0.006f;             // seconds that a player is early or late
    const float Offbeat = 0.85f;            // how loud the notes after the first one of a bar are

    readonly RecipeLine source;
    readonly string[][] bars;
    readonly int lowest = ChromaticScale.StepOf(ChromaticScale.C4), steps;
    readonly float loudness = 1, pan;
    readonly RecipeValue[] passes = [];          // none: always

    public InstrumentPart(RecipeLine source, SoundRecipeParser sounds)
    {
        this.source = source;
        Player = sounds.FindSound(source.Verb, source);
        bars = source.Bars;
        while (source.TryTakeWord(out string word))
        {
            if (word == "plays")
            {
                bars = sounds.FindPhrase(source.TakeWord(), source);
                continue;
            }
            var numbers = source.TakeNumbers();
            switch (word, numbers)
            {
                case ("from", [var pitch]): lowest = ChromaticScale.StepOf(pitch.Most()); break;
                case ("up", [var value]): steps = (int)value.Most(); break;
                case ("loud", [var value]): loudness = value.Most(); break;
                case ("pan", [var value]): pan = value.Most(); break;
                case ("pass", { Length: > 0 }): passes = numbers; break;
                default: throw source.Error($"a line of music does not know '{word}' with {numbers.Length} numbers");
            }
        }
        if (bars.Length == 0) throw source.Error("there are no bars: they begin with |");
    }

    public SoundRecipe Player { get; }
    public int BarCount => bars.Length;

    public IEnumerable<Note> Play(SectionPass passage, Random chance)
    {
        if (passes.Length > 0 && !passes.Any(pass => pass.From.Low <= passage.Number && passage.Number <= pass.From.High)) yield break;
        var (sounding, since) = (".", new Moment(0, 0));
        for (int bar = 0; bar <= passage.Bars; bar++)
        {
            string[] slots = bar < passage.Bars ? bars[bar % bars.Length] : ["."];
            for (int i = 0; i < slots.Length; i++)
            {
                if (slots[i] == "-") continue;
                var now = new Moment(bar, (float)i / slots.Length);
                if (sounding != ".")
                    foreach (string tone in sounding.Split('+')) yield return Play(tone, since, now, passage, chance);
                (sounding, since) = (slots[i], now);
            }
        }
    }

    Note Play(string tone, Moment from, Moment to, SectionPass passage, Random chance)
    {
        float start = passage.SecondsAt(from), emphasis = (from.Share == 0 ? 1 : Offbeat) * (0.94f + 0.12f * chance.NextSingle());
        int step = StepOf(tone, passage.ChordAt(from)) + steps + passage.Steps;
        return new(MathF.Max(start + Haste * (chance.NextSingle() * 2 - 1), 0), ChromaticScale.Hertz(step), passage.SecondsAt(to) - start,
                   passage.Loudness * loudness * emphasis, pan);
    }

    /// <summary>A note by its name; a tone of the chord by its number; the chord's bass (b), its fifth (f); or just a beat (x).</summary>
    int StepOf(string tone, Chord? chord) => tone switch
    {
        "x" => ChromaticScale.StepOf(ChromaticScale.A4),
        _ when ChromaticScale.TryParse(tone, out float hertz) => ChromaticScale.StepOf(hertz),
        "b" when chord is not null => chord.Bass(lowest),
        "f" when chord is not null => chord.Fifth(lowest),
        _ when chord is not null && int.TryParse(tone, out int number) && number > 0 => chord.Tone(number, lowest),
        _ => throw source.Error($"'{tone}' is no note here"),
    };
}
