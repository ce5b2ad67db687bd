namespace Engine;

/// <summary>What one player does in a section. Its bars are repeated until the section ends.</summary>
sealed class TuneLine
{
    const float Haste = 0.006f;             // seconds that a player is early or late
    const float Offbeat = 0.85f;            // how loud the notes after the first one of a bar are

    readonly SoundRecipe player;
    readonly RecipeLine source;
    readonly int lowest = Scale.StepOf(Scale.C4), firstPass = 1, lastPass = int.MaxValue;
    readonly float loudness = 1, pan;

    public TuneLine(SoundRecipe player, RecipeLine source)
    {
        (this.player, this.source) = (player, source);
        while (source.TryTakeWord(out string word))
        {
            switch (word, source.TakeNumbers())
            {
                case ("from", [var pitch]): lowest = Scale.StepOf(pitch.Most()); break;
                case ("loud", [var value]): loudness = value.Most(); break;
                case ("pan", [var value]): pan = value.Most(); break;
                case ("pass", [var passes]): (firstPass, lastPass) = ((int)passes.From.Low, (int)passes.From.High); break;
                default: throw source.Error($"a line of music does not know '{word}' like this");
            }
        }
    }

    public int BarCount => source.Bars.Length;

    public void Write(List<Part> parts, Passage passage, Random chance)
    {
        if (passage.Number < firstPass || passage.Number > lastPass) return;
        var (sounding, since) = (".", new Moment(0, 0));
        for (int bar = 0; bar < passage.Bars; bar++)
        {
            string[] slots = source.Bars[bar % source.Bars.Length];
            for (int i = 0; i < slots.Length; i++)
            {
                if (slots[i] == "-") continue;
                var now = new Moment(bar, (float)i / slots.Length);
                Play(sounding, since, now);
                (sounding, since) = (slots[i], now);
            }
        }
        Play(sounding, since, new(passage.Bars, 0));

        void Play(string tones, Moment from, Moment to)
        {
            if (tones == ".") return;
            float start = passage.SecondsAt(from), emphasis = (from.Share == 0 ? 1 : Offbeat) * (0.94f + 0.12f * chance.NextSingle());
            foreach (string tone in tones.Split('+'))
            {
                float at = MathF.Max(start + Haste * (chance.NextSingle() * 2 - 1), 0);
                int step = StepOf(tone, passage.ChordAt(from)) + passage.Steps;
                player.Write(parts, new(at, Scale.Hertz(step), passage.SecondsAt(to) - start, passage.Loudness * loudness * emphasis, pan), chance);
            }
        }
    }

    /// <summary>A note by its name; a tone of the chord by its number; the chord's bass (b), its fifth (f); or just a beat (x).</summary>
    int StepOf(string tone, Chord? chord) => tone switch
    {
        "x" => Scale.StepOf(Scale.A4),
        _ when Scale.TryParse(tone, out float hertz) => Scale.StepOf(hertz),
        "b" when chord is not null => chord.Bass(lowest),
        "f" when chord is not null => chord.Fifth(lowest),
        _ when chord is not null && int.TryParse(tone, out int number) && number > 0 => chord.Tone(number, lowest),
        _ => throw source.Error($"'{tone}' is no note here"),
    };
}
