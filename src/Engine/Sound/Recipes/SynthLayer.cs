namespace Engine;

/// <summary>A synthesizer layer of a sound recipe: an oscillator or noise source, filters and an envelope.</summary>
sealed class SynthLayer(SignalSource source) : RecipeLayer
{
    const float DefaultReleaseSeconds = 0.01f;  // just long enough to avoid a click

    readonly List<FilterSettings> filters = [];
    RecipeValue attack = 0;                     // in seconds
    RecipeValue? release;                       // in seconds
    bool isEqualPowerRelease;
    RecipeValue vibratoRate = 0;                // in cycles per second
    RecipeValue vibratoDepth = 0;               // in semitones

    RecipeValue ReleaseOrDefault => release ?? DefaultReleaseSeconds;

    public override bool TrySetOption(string option, RecipeValue[] values)
    {
        switch (option, values)
        {
            case ("rise", [var seconds]):
                attack = seconds;
                return true;
            case ("fall" or "fade", [var seconds]):
                release = seconds;
                isEqualPowerRelease = option == "fade";
                return true;
            case ("wobble", [var rate, var depth]):
                vibratoRate = rate;
                vibratoDepth = depth;
                return true;
            case ("low", [var hertz]):
                filters.Add(new(FilterKind.LowPass, hertz));
                return true;
            case ("high", [var hertz]):
                filters.Add(new(FilterKind.HighPass, hertz));
                return true;
            case ("band", [var hertz, var q]):
                filters.Add(new(FilterKind.BandPass, hertz, q.Max()));
                return true;
            case ("peak", [var hertz, var q, var decibels]):
                filters.Add(new(FilterKind.Peak, hertz, q.Max(), decibels.Max()));
                return true;
            default:
                return base.TrySetOption(option, values);
        }
    }

    /// <summary>Returns the latest time, in seconds, at which a note of this synthesizer layer can end.</summary>
    public float GetLatestEnd(in Note note)
    {
        float secondsBeforeRelease = Hold?.Max(note.Duration) ?? attack.Max() + GetNaturalDecaySeconds(note);
        return note.Start + secondsBeforeRelease + ReleaseOrDefault.Max();
    }

    /// <summary>Starts to render one note of this synthesizer layer.</summary>
    public NoteRenderer Begin(in Note note, Random random)
    {
        int attackFrames = Mixer.ToFrames(attack.Pick(random).From);
        int releaseFrames = Mixer.ToFrames(ReleaseOrDefault.Pick(random).From);
        int framesBeforeRelease = Hold is { } hold
            ? Mixer.ToFrames(hold.Pick(random, note.Duration).From)
            : attackFrames + Mixer.ToFrames(GetNaturalDecaySeconds(note));
        int frames = framesBeforeRelease + releaseFrames;

        var glide = Pitch.Pick(random, note.Pitch);
        float rate = vibratoRate.Pick(random).From;
        float depth = vibratoDepth.Pick(random).From;
        var signal = source.Begin(new PitchCurve(note.Pitch, glide, frames, rate, depth), random);

        var noteFilters = new BiquadFilter[filters.Count];
        for (int i = 0; i < noteFilters.Length; i++)
            noteFilters[i] = new(filters[i], filters[i].Frequency.Pick(random, note.Pitch), frames);

        return new(
            Mixer.ToFrames(note.Start),
            signal,
            noteFilters,
            new Envelope(frames, attackFrames, releaseFrames, isEqualPowerRelease),
            StereoGain.FromPan(note.Volume, note.Pan));
    }

    protected override void ScheduleOnce(List<ScheduledLayer> schedule, in Note note, Random random) =>
        schedule.Add(new(this, note, Seed: random.Next()));

    /// <summary>
    /// Returns the seconds for which a note's oscillator is left to ring out; 0 if the synthesizer layer has a release
    /// time.
    /// </summary>
    float GetNaturalDecaySeconds(in Note note) => release is null ? source.GetDecaySeconds(note.Pitch) : 0;
}
